/** The two pop-ups that list the learner's study companions with their progress. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { DialogBody } from '@/infra/widget/dialog/dialog_body';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { VTButton } from '@/infra/widget/vt_button';
import type { CompanionStimulation, LaunchCompanionPopUp, LessonTitle, StudyCompanion } from '@/protocol/common';
import {
  Box,
  type BuildContext,
  type Color,
  Column,
  Expanded,
  Flexible,
  Padding,
  Picture,
  Row,
  SizedBox,
  useBuildContext,
} from '@/toolkit';
import { showPopUpDialog } from '../pop_up_dialog';
import { NoticePartner } from './partner_common';

/**
 * Ordered by rank, as Rank looks a medal up by the companion's zero-based index.
 */
const MEDALS = [
  'assets/images/partner/partner_1st.png',
  'assets/images/partner/partner_2ed.png',
  'assets/images/partner/partner_3th.png',
];

/**
 * A unitText of "U2" and a lessonText of "L3" give "U2-L3".
 */
const lesson = ({ unitText, lessonText }: LessonTitle) => `${unitText}-${lessonText}`;

export function showLaunchCompanionPopUpDialog(context: BuildContext, popUp: LaunchCompanionPopUp): Promise<void> {
  return showPopUpDialog(context, <LaunchCompanionPopUpView popUp={popUp} />);
}

export function showCompanionStimulationDialog(
  context: BuildContext,
  stimulation: CompanionStimulation,
): Promise<void> {
  return showPopUpDialog(context, <CompanionStimulationView stimulation={stimulation} />);
}

/** Introduces the companions as a ranking, with the learner's own row below. */
function LaunchCompanionPopUpView({ popUp }: { popUp: LaunchCompanionPopUp }) {
  // Companions appear in the order of the list, which isn't sorted here, while the medal or number
  // comes from each companion's own index. A list out of order would therefore show its ranks out
  // of order. The learner's row is taken from popUp.self and needs no key, as it stands outside
  // the mapped list.
  return (
    <PartnerBoard button="开始学习" buttonTop={24}>
      <NoticePartnerListHeader image="assets/images/partner/notice_companion.png" subTitle={popUp.subTitle} top={78} />
      {popUp.companions.map((companion) => (
        <NoticePartnerWinnerItem key={companion.userId} companion={companion} />
      ))}
      <Padding padding={{ horizontal: 16, top: 8, bottom: 12 }}>
        <PartnerText text={popUp.text} color={Palette.textHint} overflow="clip" />
      </Padding>
      <NoticePartnerWinnerItem companion={popUp.self} isOwnRow />
    </PartnerBoard>
  );
}

/** Shows how far the companions have moved on. */
function CompanionStimulationView({ stimulation }: { stimulation: CompanionStimulation }) {
  // This header also passes a timing text, which is drawn as a pill under the subtitle. Its
  // content therefore starts at 62, not at 78 as in the ranking, to make room within the same
  // fixed header height.
  return (
    <PartnerBoard button="去超过他们" buttonTop={16}>
      <NoticePartnerListHeader
        image="assets/images/partner/notice_stimulation.png"
        subTitle={stimulation.subTitle}
        timing={stimulation.text}
        top={62}
      />
      {stimulation.companions.map((companion) => (
        <NoticePartnerEncourageItem key={companion.userId} companion={companion} />
      ))}
    </PartnerBoard>
  );
}

/** The button is the only way out, so it stays on screen while a long list scrolls. */
function PartnerBoard({ button, buttonTop, children }: { button: string; buttonTop: number; children: ReactNode }) {
  // The button closes the route found through this context, so the board has to be built inside
  // the dialog that it should close.
  const context = useBuildContext();
  return (
    <Box width={295} color={Palette.white} radius={16} clip>
      <Column mainSize="min" cross="stretch">
        <DialogBody>{children}</DialogBody>
        <Padding padding={{ horizontal: 20, top: buttonTop, bottom: 24 }}>
          <VTButton.green text={button} onTap={() => context.route?.close()} />
        </Padding>
      </Column>
    </Box>
  );
}

interface HeaderProps {
  image: string;
  subTitle: string;
  /** The subtitle's offset, below the title that is drawn in the image. */
  top: number;
  /**
   * Text of the white pill under the subtitle. The pill is left out only when this is undefined.
   */
  timing?: string;
}

/**
 * The picture is stretched over the whole header and the texts are laid on top of it, so "top" has
 * to match where the title ends in that image. The subtitle is limited to two lines because the
 * height doesn't grow with it.
 */
function NoticePartnerListHeader({ image, subTitle, top, timing }: HeaderProps) {
  return (
    <Box height={148} margin={{ bottom: 16 }} padding={{ horizontal: 20, top }} picture={{ src: image, fit: 'fill' }}>
      <Column cross="start" gap={9}>
        <PartnerText text={subTitle} color={Palette.white} maxLines={2} leading={0.1} />
        {timing !== undefined && (
          <Box color={Palette.white} radius={12} padding={{ left: 6, right: 8, vertical: 2 }}>
            <Row mainSize="min" gap={4}>
              <Picture src="assets/images/partner/partner_alert_timing.png" width={12} height={12} />
              <Flexible>
                <PartnerText text={timing} color={Palette.green} font={TextFont.PingFangSCMedium} />
              </Flexible>
            </Row>
          </Box>
        )}
      </Column>
    </Box>
  );
}

/**
 * One row of the ranking: rank, avatar with name, and current lesson. The learner's own row is 56
 * high instead of 48, has a tinted background, and shares one green between name and lesson. A
 * missing isOwnRow counts as false. The name takes the width that the other parts leave.
 */
function NoticePartnerWinnerItem({ companion, isOwnRow }: { companion: StudyCompanion; isOwnRow?: boolean }) {
  const color = isOwnRow ? Palette.green : Palette.text;
  return (
    <Box
      height={isOwnRow ? 56 : 48}
      color={isOwnRow ? Palette.backgroundLight : undefined}
      padding={{ horizontal: 16 }}
    >
      <Row>
        <Rank index={companion.index} />
        <SizedBox width={8} />
        <Expanded>
          <NoticePartner companion={companion} textColor={color} />
        </Expanded>
        <SizedBox width={16} />
        <PartnerText
          text={lesson(companion.currentLessonPos)}
          color={color}
          font={TextFont.AvenirNextMedium}
          size={14}
        />
      </Row>
    </Box>
  );
}

/**
 * The index counts from zero. Indexes 0 to 2 get a medal; index 3 lies past the end of MEDALS, so
 * the lookup gives undefined and a circle with the number 4 is drawn instead. A negative index is
 * raised to 0 and gets the first medal.
 */
function Rank({ index }: { index: number }) {
  const medal = MEDALS[Math.max(0, index)];
  if (medal) return <Picture src={medal} width={24} height={24} />;
  return (
    <Box
      width={24}
      height={24}
      radius={12}
      color={Palette.white}
      border={{ color: Palette.background }}
      alignment="center"
    >
      <PartnerText text={`${index + 1}`} color={Palette.green} font={TextFont.AvenirNextMedium} />
    </Box>
  );
}

/**
 * Sets the earlier lesson, in a paler hint colour, before the current one, with the rise picture
 * between them. No rank is shown, so the companion's index plays no part here.
 */
function NoticePartnerEncourageItem({ companion }: { companion: StudyCompanion }) {
  // A plain function that returns a text, called once for each of the two positions. The milestone
  // is put in front without a separator: "M1" with "U2" and "L3" reads "M1U2-L3".
  const position = (title: LessonTitle, color: Color) => (
    <PartnerText text={title.milestoneText + lesson(title)} color={color} font={TextFont.PingFangSCMedium} />
  );
  return (
    <Box height={48} padding={{ horizontal: 16 }}>
      <Row>
        <Expanded>
          <NoticePartner companion={companion} />
        </Expanded>
        <SizedBox width={8} />
        {position(companion.preLessonPos, Palette.textHint)}
        <Picture src="assets/images/partner/partner_alert_rise.png" width={24} height={24} />
        {position(companion.currentLessonPos, Palette.text)}
      </Row>
    </Box>
  );
}
