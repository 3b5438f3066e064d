/** The body of the plan guidance page: medals, the goal, the progress card and the button to the next step. */
import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { VTAppBar } from '@/infra/base';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { SpUtil } from '@/infra/util/sp_util';
import { StudyProgressWidget } from '@/infra/widget/study/study_progress';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { debugPrint } from '@/platform';
import type { RespOfStudyPlanMission, StudyPlanMedal } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  Expanded,
  FittedBox,
  fadeTransition,
  MediaInfo,
  Padding,
  PageRouteBuilder,
  Picture,
  Positioned,
  pushOver,
  Row,
  ScrollView,
  SizedBox,
  Stack,
  Text,
  useBuildContext,
} from '@/toolkit';
import { LearnPlanTitle, PLAN_MARGIN } from '../widgets/learn_plan_title';
import { PlanBackdrop } from '../widgets/plan_backdrop';
import { Badge } from './badge';
import { BadgeView } from './badge_view';
import { finishedLength, medalShowList } from './mission';

const CARD_PADDING = 12;
const medalBackdrop = { src: 'assets/images/guide/guide_plan_background.png', top: -94 };
const cardShadow = { color: Palette.shadowStrong, y: 4, blur: 16 };

const medalTextStyle = new VTTextStyle({ fontSize: 12, color: Palette.black });
const remainStyle = new VTTextStyle({ fontSize: 14, color: Palette.textSecondary });

const arrow = <Picture src="assets/images/mine/mine_arrow.png" width={16} height={16} />;

export function PlanGoalGuidance({ data, backHome }: { data: RespOfStudyPlanMission; backHome?: boolean }) {
  const context = useBuildContext();
  const { finishedMilestone, medalList, card } = data;
  const hasJustFinished = finishedMilestone !== 0;
  const lineWidth = MediaInfo.of(context).size.width - 2 * (PLAN_MARGIN + CARD_PADDING);
  const goHome = () => void RouterUtil().navigator(context, '//main');
  return (
    <PlanBackdrop {...(hasJustFinished && medalBackdrop)}>
      <Column cross="stretch">
        <VTAppBar backgroundColor={Palette.transparent} backClosure={backHome ? goHome : undefined} />
        <Expanded>
          <ScrollView clamping padding={{ horizontal: PLAN_MARGIN, top: hasJustFinished ? 32 : 18, bottom: 36 }}>
            <Column mainSize="min" cross="stretch" gap={24}>
              {!hasJustFinished && medalList.length > 0 && <MedalCard medals={medalList} />}
              <LearnPlanTitle
                title={data.tinyTitle}
                titleBold={data.mainTitle}
                itemList={data.levelInfo}
                imgWidget={hasJustFinished && <HeaderMedal id={finishedMilestone} />}
              />
              <Box
                color={Palette.white}
                radius={12}
                shadow={cardShadow}
                padding={{ horizontal: CARD_PADDING, top: 20, bottom: 24 }}
              >
                <StudyProgressWidget lineWidth={lineWidth} studyPlanMission={card} />
              </Box>
              {card.remainText && <RemainRow text={card.remainText} />}
            </Column>
          </ScrollView>
        </Expanded>
        <Padding padding={{ horizontal: 16, bottom: 36 }}>
          <VTButton.green text={data.btnTxt} onTap={() => void openNextStep(context, data.schema).catch(debugPrint)} />
        </Padding>
      </Column>
    </PlanBackdrop>
  );
}

/** The first time on a device, the reminder settings come before the server's link. */
async function openNextStep(context: BuildContext, schema: string): Promise<void> {
  const params = schema.includes('//plan_guide') ? { backHome: true } : {};
  const store = await SpUtil.getInstance();
  const isFirstTime = store.getBool(SpKeys.firstTimeToLearnPlan, true);
  void RouterUtil().navigator(context, isFirstTime ? '//learn_reminder' : schema, { params });
  await store.putBool(SpKeys.firstTimeToLearnPlan, false);
}

function HeaderMedal({ id }: { id: number }) {
  return (
    <Stack>
      <Positioned left={0} bottom={0}>
        <Picture src="assets/images/guide/badge_blur_shadow.png" width={90} height={47} />
      </Positioned>
      <Positioned left={11} top={0}>
        <Badge id={id} isEarned size={68} isPlaying />
      </Positioned>
    </Stack>
  );
}

function MedalCard({ medals }: { medals: readonly StudyPlanMedal[] }) {
  const context = useBuildContext();
  const openWall = () => {
    void TallyoUtil.onEventV3('click', { content: 'medal_wall', position: 'mine_mission' });
    const wall = () => <BadgeView data={medals} />;
    void pushOver(context, new PageRouteBuilder(wall, { opaque: false, transition: fadeTransition }));
  };
  const dot = <Box width={3} height={3} shape="circle" color={Palette.divider} />;
  return (
    <VTGestureDetector onTap={openWall}>
      <Box height={75} radius={8} color={Palette.white} margin={{ bottom: 10 }} padding={{ horizontal: 12 }} clip>
        <Row>
          <Expanded>
            <Column mainSize="min" cross="start" gap={4}>
              <Text style={medalTextStyle}>{`已经在学习的路上，累积了${finishedLength(medals)}个阶段徽章`}</Text>
              <FittedBox fit="scaleDown" alignment="centerLeft">
                <Row mainSize="min" gap={8}>
                  {medalShowList(medals).map(({ milestoneId, isFinished }) => (
                    <Badge key={milestoneId} id={milestoneId} isEarned={isFinished} size={27} />
                  ))}
                  <Row mainSize="min" gap={3}>
                    <SizedBox width={5} />
                    {dot}
                    {dot}
                    {dot}
                  </Row>
                </Row>
              </FittedBox>
            </Column>
          </Expanded>
          {arrow}
        </Row>
      </Box>
    </VTGestureDetector>
  );
}

function RemainRow({ text }: { text: string }) {
  const context = useBuildContext();
  const changePlan = () =>
    void RouterUtil().navigator(context, '//make_plan', { params: { log_enter_from: 'plan_guide' } });
  return (
    <VTGestureDetector behavior="opaque" onTap={changePlan}>
      <Row>
        <Box width={5} height={5} shape="circle" color={Palette.green} margin={{ right: 6 }} />
        <Expanded>
          <Text style={remainStyle} maxLines={1} overflow="ellipsis">
            {text}
          </Text>
        </Expanded>
        {arrow}
      </Row>
    </VTGestureDetector>
  );
}
