import { buildSettings } from '@/constants/build_settings';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { SpUtil } from '@/infra/util/sp_util';
import { device, logHostFailure } from '@/platform';
import { Box, Column, Expanded, Row, State, Text, TextEditingController, TextField, view } from '@/toolkit';
import { regular } from '../tool_page';
import { RowButton, rowStyle } from './rows';

/** The row that makes the host send analytics events to a verification address too, until the app ends. */
class EventVerificationState extends State {
  private readonly _address = this.own(new TextEditingController(buildSettings.eventVerifyUrl));
  private _isOn = false;

  override initState() {
    this._initTallyoVerifyEnable().catch(logHostFailure);
  }

  build() {
    return (
      <Row gap={8}>
        <Text style={rowStyle}>埋点验证:</Text>
        <Expanded>
          <Column mainSize="min" cross="stretch">
            <Box color={Palette.white} padding={6}>
              <TextField controller={this._address} hint="请输入埋点上报地址" autocorrect={false} style={regular(14)} />
            </Box>
            <Box height={1} color={Palette.textHint} />
          </Column>
        </Expanded>
        <RowButton
          text={this._isOn ? '已开启' : '未开启'}
          width={66}
          onTap={() => this._setTallyoVerify().catch(logHostFailure)}
        />
      </Row>
    );
  }

  /** The stored flag is valid only for the process that stored it. */
  private async _initTallyoVerifyEnable(): Promise<void> {
    const store = await SpUtil.getInstance();
    const processId = BigInt(device.processId);
    if (store.getInt(SpKeys.lastTallyoVerifyEnablePID, 0n) === processId) {
      this.setState(() => (this._isOn = store.getBool(SpKeys.tallyoVerifyEnable, false)));
    } else {
      void store.putInt(SpKeys.lastTallyoVerifyEnablePID, processId);
      void store.putBool(SpKeys.tallyoVerifyEnable, false);
    }
  }

  private async _setTallyoVerify(): Promise<void> {
    const enable = !this._isOn;
    const address = enable ? this._address.text.trim() : '';
    if (enable && !address) return;
    await (await SpUtil.getInstance()).putBool(SpKeys.tallyoVerifyEnable, enable);
    this.setState(() => (this._isOn = enable));
    await ProjectModePlugin.setTallyoVerify(address, enable);
  }
}

export const EventVerification = view(EventVerificationState);
