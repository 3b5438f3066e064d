/** Announces a new version and starts the update. The dialog can't be dismissed if the update is forced. */

import { Palette } from '@/constants/palette';
import { VTStateMixin } from '@/infra/base/vt_state_mixin';
import { VersionHelper } from '@/infra/plugin/version';
import { RouterUtil } from '@/infra/router/router_util';
import { CircularProgress } from '@/infra/widget/loading/circular_progress';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import { VTPressedWidget } from '@/infra/widget/vt_pressed_widget';
import { Mirel } from '@/packages/vt_mirel';
import { debugPrint, device } from '@/platform';
import {
  BackScope,
  Box,
  type BuildContext,
  Center,
  Column,
  Flexible,
  MediaInfo,
  Padding,
  Picture,
  Positioned,
  ScrollView,
  Stack,
  State,
  showStandardDialog,
  Text,
  useBuildContext,
  view,
} from '@/toolkit';
import type { UpdateInfo } from './upgrade';

const titleStyle = semibold(16);
const contentStyle = regular(14);

/** How long the button shows its loading state after a tap. */
const LOADING_TIME_MS = 10_000;

function Dialog({ info }: { info: UpdateInfo }) {
  const context = useBuildContext();
  const { size } = MediaInfo.of(context);
  const width = size.width - 80;
  return (
    <BackScope onBack={() => false}>
      <Center>
        <Box width={width} color={Palette.white} radius={12} clip>
          <Column mainSize="min" cross="stretch">
            <Stack>
              <Picture src="assets/images/ic_upgrade_top.png" width={width} height={width / 2} fit="fitWidth" />
              {!info.forceUpdate && <CloseIcon onTap={() => context.route?.close()} />}
            </Stack>
            <Padding padding={{ horizontal: 20, top: 16 }}>
              <Text style={titleStyle} textAlign="center" maxLines={3} overflow="ellipsis">
                {info.title}
              </Text>
            </Padding>
            <Flexible>
              <Box maxHeight={size.height / 2}>
                <ScrollView padding={{ horizontal: 20, top: 12 }}>
                  <Text style={contentStyle}>{info.content}</Text>
                </ScrollView>
              </Box>
            </Flexible>
            <Box height={48} margin={20}>
              <UpgradeButton force={info.forceUpdate} />
            </Box>
          </Column>
        </Box>
      </Center>
    </BackScope>
  );
}

export const UpgradeDialog = Object.assign(Dialog, {
  /** Resolves when the dialog closes, or immediately if there is no context. */
  async show(context: BuildContext | null | undefined, info: UpdateInfo): Promise<void> {
    if (!context) return;
    // A notification would open its page above the dialog, or close it by going home.
    if (info.forceUpdate) RouterUtil().setContext(null);
    // Opened from the overlay, because a dialog from the home page would wait for a notification's page to close.
    const place = (info.forceUpdate && context.navigator?.overlayContext) || context;
    await showStandardDialog(place, () => <Dialog info={info} />, { barrierDismissible: false });
  },
});

function CloseIcon({ onTap }: { onTap: () => void }) {
  return (
    <Positioned top={0} right={0}>
      <VTPressedWidget
        onTap={onTap}
        builder={(_, pressed) => (
          <Padding padding={16}>
            <Picture
              src="assets/images/appbar/back_close.png"
              width={24}
              height={24}
              label="关闭弹窗"
              opacity={pressed ? 0.7 : 1}
            />
          </Padding>
        )}
      />
    </Positioned>
  );
}

class UpgradeButtonState extends VTStateMixin(State<{ force: boolean }>) {
  private _loading = false;

  build() {
    if (this._loading) {
      return (
        <Center>
          <CircularProgress size={30} strokeWidth={4} color={Palette.green} />
        </Center>
      );
    }
    return <VTButton.green text="立即升级" width={Number.POSITIVE_INFINITY} onTap={() => this._upgrade()} />;
  }

  /** On iOS the App Store opens over the app, so a forced update needs no loading state. */
  private _upgrade(): void {
    VersionHelper.update().catch(debugPrint);
    void Mirel.info('app_upgrade', 'app_upgrade_click');
    if (!this.widget.force) this.context.route?.close();
    else if (!device.isIOS) {
      this._setLoading(true);
      this.after(LOADING_TIME_MS, () => this._setLoading(false));
    }
  }

  private _setLoading(loading: boolean): void {
    this.setState(() => (this._loading = loading));
  }
}

const UpgradeButton = view(UpgradeButtonState);
