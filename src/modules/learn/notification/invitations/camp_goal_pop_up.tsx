/** Presents the training camp's goal for the current unit, with its lessons and its reward. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { LoginInterceptor } from '@/infra/router/login_interceptor';
import { RouterUtil } from '@/infra/router/router_util';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { Util } from '@/infra/util/util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { TemplateText } from '@/infra/widget/text/template_text';
import { latinBold, medium, regular, semibold, styleIn } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import type { CampGoalLessonInfo, CampGoalPopUp } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  Column,
  DashedLine,
  Expanded,
  Flexible,
  type LinearGradient,
  MediaInfo,
  Padding,
  Picture,
  Row,
  ScrollView,
  Text,
  useBuildContext,
  withOpacity,
} from '@/toolkit';
import { handlePopUp, showPopUpDialog, whileOpen } from '../pop_up_dialog';

const REWARD_COLOR = Palette.amber;
const GRADIENT: LinearGradient = {
  colors: [Palette.emeraldLight, Palette.emerald],
  begin: 'topRight',
  end: 'bottomLeft',
};
const BACKGROUND = { src: 'assets/images/dialog/dialog_camp_background.png', alignment: 'topCenter' } as const;

export function showCampGoalPopUpNotice(context: BuildContext, popUp: CampGoalPopUp, popKey: string): Promise<void> {
  return showPopUpDialog(context, <CampGoalPopUpView popUp={popUp} popKey={popKey} />);
}

function CampGoalPopUpView({ popUp, popKey }: { popUp: CampGoalPopUp; popKey: string }) {
  const context = useBuildContext();
  const width = MediaInfo.of(context).size.width - 80;
  const openTarget = async () => {
    // No login check: after a declined login the pop-up would stay, and on iOS this button is its only way out.
    const params = { log_enter_from: 'popup', [LoginInterceptor.loginKey]: false };
    const visit = RouterUtil().navigator(context, '//lesson_detail', { params, navigatorType: 'pushReplacement' });
    await handlePopUp(popKey, true);
    void TallyoUtil.onEventV3('click', { target_type: 'button', content: 'start_target', position: 'camp_target' });
    await visit;
  };
  const stroke = <Box width={16} height={1} margin={{ top: 3 }} color={withOpacity(Palette.white, 0.6)} />;
  return (
    <Box width={width} radius={16} gradient={GRADIENT} clip>
      <Box picture={BACKGROUND} padding={{ horizontal: 16, top: 23, bottom: 20 }}>
        <Column mainSize="min">
          <Picture src="assets/images/dialog/dialog_camp_title.png" width={233} height={43} fit="fill" />
          <Row main="center" gap={4}>
            {stroke}
            <Flexible>
              <Text style={medium(14, Palette.white)}>{popUp.subTitle}</Text>
            </Flexible>
            {stroke}
          </Row>
          {/* On iOS the button is the only way out, so a long list scrolls. */}
          <Flexible>
            <Box
              margin={{ top: 16, bottom: 24 }}
              padding={{ left: 14, top: 16, right: 12 }}
              radius={{ topLeft: 12, topRight: 12, bottomLeft: 10, bottomRight: 10 }}
              color={Palette.white}
            >
              <ScrollView>
                <Column mainSize="min" cross="stretch">
                  <UnitHeader popUp={popUp} />
                  {popUp.lessonInfo.length > 0 && <Lessons lessons={popUp.lessonInfo} maxTitleWidth={width - 102} />}
                  <Reward popUp={popUp} />
                </Column>
              </ScrollView>
            </Box>
          </Flexible>
          <VTButton.yellow text="去学习课程" width={width - 32} onTap={whileOpen(context, openTarget)} />
        </Column>
      </Box>
    </Box>
  );
}

function UnitHeader({ popUp }: { popUp: CampGoalPopUp }) {
  return (
    <Column mainSize="min" cross="stretch">
      <Row gap={8}>
        <Text style={styleIn(TextFont.AvenirNextBold, 18, Palette.text)}>Unit 01</Text>
        <Expanded>
          <Text style={semibold(16, Palette.text)} maxLines={1} overflow="ellipsis">
            {popUp.unitTitle}
          </Text>
        </Expanded>
      </Row>
      <Padding padding={{ top: 4, bottom: 16 }}>
        <Text style={regular(12, Palette.textSecondary)} maxLines={2} overflow="ellipsis">
          {popUp.unitSubtitle}
        </Text>
      </Padding>
    </Column>
  );
}

function Lessons({ lessons, maxTitleWidth }: { lessons: readonly CampGoalLessonInfo[]; maxTitleWidth: number }) {
  return (
    <Column mainSize="min" cross="stretch" gap={8}>
      {lessons.map(({ lessonTitle, isLock }, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list never changes.
        <Row key={i}>
          <Box maxWidth={maxTitleWidth}>
            <Text style={regular(14, Palette.text)} maxLines={1} overflow="ellipsis">
              {lessonTitle}
            </Text>
          </Box>
          <Expanded>
            <Padding padding={{ left: 12, right: 8 }}>
              <DashedLine color={Palette.divider} />
            </Padding>
          </Expanded>
          <Picture src={isLock ? 'assets/images/ic_lock.png' : 'assets/images/ic_unlock.png'} width={24} height={24} />
        </Row>
      ))}
      <Box height={8} border={{ bottom: { color: withOpacity(Palette.green, 0.2), width: UIUtil.pixel } }} />
    </Column>
  );
}

function Reward({ popUp }: { popUp: CampGoalPopUp }) {
  return (
    <Padding padding={{ vertical: 12, right: 4 }}>
      <Row gap={8}>
        <VTImage url={Util.formatAvatarUrl(popUp.bottomUrl)} transform={false} width={24} height={24} />
        <Expanded>
          <TemplateText
            marker="$"
            template="完成目标可得$元优惠券"
            values={[popUp.bottomText]}
            normalStyle={medium(14, REWARD_COLOR)}
            valueStyle={latinBold(14, REWARD_COLOR)}
          />
        </Expanded>
      </Row>
    </Padding>
  );
}
