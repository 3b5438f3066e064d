/** The sheet that celebrates a finished module and names the next one. */
import { Palette } from '@/constants/palette';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import {
  Box,
  type BuildContext,
  Column,
  MediaInfo,
  Padding,
  Positioned,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { Countdown } from './countdown';

interface ActivityEndingProps {
  nextModuleName: string;
  next(): void;
}

const praiseStyle = semibold(16);

export const ActivityEndingManager = {
  show({ context, ...props }: ActivityEndingProps & { context: BuildContext }): void {
    void showKXModalBottomSheet(context, () => <ActivityEndingWidget {...props} />, {
      barrierDismissibleFlag: false,
      enableDrag: false,
      customBarrierColor: Palette.scrim,
    });
  },
};

function ActivityEndingWidget({ nextModuleName, next }: ActivityEndingProps) {
  const { size, padding } = MediaInfo.of(useBuildContext());
  return (
    <TapShield>
      <Stack>
        <Box
          width={Infinity}
          color={Palette.white}
          radius={{ topLeft: 16, topRight: 16 }}
          padding={{ horizontal: 16, top: 53, bottom: 16 + padding.bottom }}
        >
          <Column mainSize="min">
            <FlareView path="assets/flare/awardcup.flr" name="1.2awardcup" width={188} height={188} fit="cover" />
            <Padding padding={{ top: 32, bottom: 56 }}>
              <Text style={praiseStyle} textAlign="center" maxLines={3} overflow="ellipsis">
                {`干得不错，继续进入${nextModuleName}吧~`}
              </Text>
            </Padding>
            <Countdown next={next}>
              {(seconds, finish) => (
                <VTButton.green text={`进入${nextModuleName}`} tail={`（${seconds}）`} onTap={() => finish(next)} />
              )}
            </Countdown>
          </Column>
        </Box>
        <Positioned left={0} bottom={0}>
          <FlareView.confetti width={size.width} height={size.height} />
        </Positioned>
      </Stack>
    </TapShield>
  );
}
