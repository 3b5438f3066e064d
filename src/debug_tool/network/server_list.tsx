import { buildSettings } from '@/constants/build_settings';
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { SpUtil } from '@/infra/util/sp_util';
import { DialogInsets } from '@/infra/widget/dialog/dialog';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  Center,
  Column,
  Expanded,
  OutlinedTextField,
  Padding,
  Row,
  SizedBox,
  State,
  Text,
  TextEditingController,
  view,
} from '@/toolkit';
import { kill } from '../exit_countdown';
import { regular } from '../tool_page';

const SERVERS = {
  线上: buildSettings.releaseApiHost,
  DVO: buildSettings.testApiHost,
  开发机1: buildSettings.firstDeveloperHost,
  开发机2: buildSettings.secondDeveloperHost,
};

/** The dialog that points the app at another API server, from its next start on. */
class ServerListState extends State {
  private readonly _controller = this.own(new TextEditingController());

  build() {
    return (
      <DialogInsets>
        <Center>
          <Box width={270} color={Palette.white} radius={12} padding={{ horizontal: 14, vertical: 8 }}>
            <Column mainSize="min" cross="stretch">
              {Object.entries(SERVERS).map(([label, address]) => this._item(label, address))}
              <Padding padding={{ vertical: 8 }}>{this._customServer()}</Padding>
            </Column>
          </Box>
        </Center>
      </DialogInsets>
    );
  }

  private _item(label: string, address: string) {
    return (
      <VTGestureDetector key={label} behavior="opaque" onTap={() => this._onTab(address)}>
        <SizedBox height={44}>
          <Row gap={8}>
            <Text style={regular(14)}>{`${label}:`}</Text>
            <Expanded>
              <Text style={regular(14, Palette.textSecondary)} maxLines={1} overflow="ellipsis">
                {address}
              </Text>
            </Expanded>
          </Row>
        </SizedBox>
      </VTGestureDetector>
    );
  }

  private _customServer() {
    const onCustomServerTap = () => {
      if (this._controller.text) this._onTab(this._controller.text);
    };
    return (
      <Row gap={8}>
        <Expanded>
          <OutlinedTextField
            controller={this._controller}
            hint="请输入服务器地址"
            autocorrect={false}
            style={regular(14)}
            padding={6}
          />
        </Expanded>
        <VTButton data="定制" width={48} height={30} fontSize={12} onTap={onCustomServerTap} />
      </Row>
    );
  }

  private _onTab(address: string): void {
    this.context.route?.close();
    void kill(async () => {
      const stored = await (await SpUtil.getInstance()).putString(SpKeys.serverHost, address);
      if (!stored) throw new Error('The server host was not stored');
      await ProjectModePlugin.switchServer(address);
    });
  }
}

export const ServerList = view(ServerListState);
