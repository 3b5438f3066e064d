import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { BasePageState } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { UIUtil } from '@/infra/util/ui_util';
import { FlareView } from '@/infra/widget/animation/flare_view';
import { CampGoalCard } from '@/infra/widget/study/camp_goal_card';
import { VTButton } from '@/infra/widget/vt_button';
import { type AdvanceFinishInfo, type AdvancePopUp, PopUpType } from '@/protocol/common';
import {
  Box,
  Column,
  type LinearGradient,
  Padding,
  PositionedFill,
  ScrollView,
  Stack,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { BottomButton, BottomCover, bottomAreaHeight, FADE_TO_WHITE } from '../bottom_blocks';
import { Gains } from './gains';
import { StagePreviewCard, UnitPreviewCard, whiteStyle } from './preview_cards';

const GRADIENT: LinearGradient = {
  colors: [Palette.emeraldLight, Palette.emerald],
  begin: 'topCenter',
  end: 'bottomCenter',
};

/** Sums up a finished unit or milestone, and previews the next one. */
class UpgradeUnitMilestoneState extends BasePageState<{ popUp: AdvancePopUp }> {
  override buildAppBar() {
    return null;
  }

  buildContentWidget() {
    const { finishInfo, preview } = this.widget.popUp;
    const Preview = finishInfo.popUpType === PopUpType.PopUpTypeTypeUnit ? UnitPreviewCard : StagePreviewCard;
    const top = UIUtil.getNotchTopPadding(this.context) + 16;
    const bottom = bottomAreaHeight(this.context);
    return (
      <Stack fit="expand">
        <ScrollView>
          <Padding padding={{ horizontal: 16, top, bottom: bottom + 16 }}>
            <Column mainSize="min" cross="stretch" gap={16}>
              <Result info={finishInfo} />
              <CampGoalCard campGoalProgress={finishInfo.campGoal} />
              <Preview preview={preview} />
            </Column>
          </Padding>
        </ScrollView>
        <BottomCover colors={FADE_TO_WHITE} height={bottom + 24} />
        <BottomButton>
          <VTButton.green text="继续前进" onTap={() => this._goBackHome()} />
        </BottomButton>
        <PositionedFill>
          <FlareView.confetti />
        </PositionedFill>
      </Stack>
    );
  }

  private _goBackHome(): void {
    const { route } = this.context;
    const link = this.widget.popUp.btnSchema || '//main';
    if (!route?.isCurrent) return;
    if (link === '//main') route.close();
    // The page has no other way out, so it also closes if the link opens nothing.
    else
      void RouterUtil()
        .navigator(this.context, link, { navigatorType: 'pushReplacement' })
        .finally(() => route.close());
  }
}

export const UpgradeUnitMilestone = view(UpgradeUnitMilestoneState);

function Result({ info }: { info: AdvanceFinishInfo }) {
  const hours = Math.floor(info.studyDuration / 3600);
  const minutes = Math.floor((info.studyDuration % 3600) / 60);
  return (
    <Box gradient={GRADIENT} radius={16} padding={20}>
      <Column mainSize="min" cross="stretch" gap={4}>
        <Text style={whiteStyle(22, TextFont.PingFangSCSemibold)}>{info.title}</Text>
        <Text style={whiteStyle(14)}>{`你已经学习了${info.studyDays}天，累计${hours}小时${minutes}分钟`}</Text>
        <Box height={UIUtil.pixel} margin={{ vertical: 10 }} color={withOpacity(Palette.white, 0.5)} />
        <Gains info={info} />
        <Text style={whiteStyle(14)}>{info.aimDesc}</Text>
      </Column>
    </Box>
  );
}
