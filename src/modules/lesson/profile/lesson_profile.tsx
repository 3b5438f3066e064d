import { Fragment, type ReactNode } from 'react';
import { VTAppBar, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { ScreenUtil } from '@/infra/plugin/screen_util';
import { askServer } from '@/infra/util/ask_server';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { UIUtil } from '@/infra/util/ui_util';
import { semibold } from '@/infra/widget/text/text_styles';
import { GrammarCell, SentenceCell, VocabularyCell } from '@/modules/activity/knowledge_cards';
import { studyTimeReports } from '@/modules/activity/study_time';
import { Learner } from '@/packages/account';
import {
  BubbleType,
  type LessonID,
  LessonStudyDuration,
  ReqOfGetLessonProfile,
  ReqOfReportLessonStudyDuration,
  type RespOfGetLessonProfile,
  StudyScene,
} from '@/protocol/common';
import {
  Column,
  Expanded,
  NotificationListener,
  PageController,
  PageView,
  ScrollEndNotification,
  ScrollView,
  Text,
  view,
} from '@/toolkit';
import { logLessonType } from '../lesson_entry';
import { lessonGrammarCellStyle, lessonSentenceCellStyle, lessonVocabularyCellStyle } from './cell_styles';
import { ProfileTabBar } from './profile_tab_bar';
import { ReadingTime } from './reading_time';

type BubbleList = RespOfGetLessonProfile['bubbleLists'][number];

interface TabKind {
  title: string;
  cell(message: BubbleList['msgs'][number], isLast: boolean): ReactNode;
}

/** Reported by word lookups. */
const POSITION = 'lesson_profile';

const TAB_KINDS: Partial<Record<BubbleType, TabKind>> = {
  [BubbleType.BUBBLE_TYPE_VOCABULARY]: {
    title: '词汇',
    cell: ({ vocabulary }, isLast) => (
      <VocabularyCell
        vocabularyBubble={vocabulary}
        vocabularyCellStyle={lessonVocabularyCellStyle(isLast)}
        position={POSITION}
      />
    ),
  },
  [BubbleType.BUBBLE_TYPE_GRAMMAR]: {
    title: '语法',
    cell: ({ grammar }, isLast) => (
      <GrammarCell grammarBubble={grammar} grammarCellStyle={lessonGrammarCellStyle(isLast)} position={POSITION} />
    ),
  },
  [BubbleType.BUBBLE_TYPE_SENTENCE]: {
    title: '句型',
    cell: ({ sentence }, isLast) => (
      <SentenceCell sentenceBubble={sentence} sentenceCellStyle={lessonSentenceCellStyle(isLast)} position={POSITION} />
    ),
  },
};

const titleStyle = semibold(16);

export interface LessonProfileProps {
  lessonId: LessonID;
  /** For analytics. */
  enterFrom: string;
}

/** A lesson's handout: its vocabulary, grammar and sentences. The time spent reading is reported as study time. */
class LessonProfileState extends VTNetPageMixin(VTLifecycleState<LessonProfileProps>) {
  private _lessonName = '';
  private _tabs: { title: string; cells: ReactNode[] }[] = [];
  private _selectedIndex = 0;
  private readonly _pageController = this.own(new PageController());
  private readonly _readingTime = new ReadingTime();
  private _reader = new Learner();

  override initState() {
    super.initState();
    this.onResume();
    void this.loadData();
  }

  override onResume(): void {
    ScreenUtil.keepOn(true);
    this._readingTime.start();
    this._reader = new Learner();
  }

  override onPause(): void {
    ScreenUtil.keepOn(false);
    this._reportReading();
  }

  override dispose() {
    this.onPause();
    super.dispose();
  }

  override async request() {
    const { lessonId } = this.widget;
    const response = await askServer((api) => api.GetLessonProfile(ReqOfGetLessonProfile.from({ lessonId })));
    return () => {
      if (this.serverErrorInterceptor(response)) return;
      this._lessonName = response.lessonTitle;
      this._readingTime.maxGapMs = Number(response.maxStudyDurationSec) * 1000;
      this._tabs = response.bubbleLists.flatMap(tabsOf);
      if (this._tabs.length > 0) this.setNormalState();
      else this.setEmptyState();
    };
  }

  override buildAppBar(): ReactNode {
    const title = (
      <Text style={titleStyle} maxLines={1} overflow="ellipsis" semanticsLabel={this._lessonName}>
        {UIUtil.addInvisibleSpaceToString(this._lessonName)}
      </Text>
    );
    return <VTAppBar title={title} />;
  }

  buildDataWidget(): ReactNode {
    const list = (index: number) => (
      <ScrollView alwaysScrollable padding={{ bottom: UIUtil.getNotchBottomPadding(this.context) }}>
        <Column mainSize="min" cross="stretch">
          {this._tabs[index]!.cells}
        </Column>
      </ScrollView>
    );
    return (
      <Column cross="stretch">
        <ProfileTabBar
          titles={this._tabs.map(({ title }) => title)}
          selectedIndex={this._selectedIndex}
          onSelect={(index) => this._pageController.jumpToPage(index)}
        />
        <Expanded>
          <NotificationListener type={ScrollEndNotification} onNotification={() => this._readingTime.record()}>
            <PageView
              controller={this._pageController}
              itemCount={this._tabs.length}
              itemBuilder={list}
              onPageChanged={(index) => this.setState(() => (this._selectedIndex = index))}
            />
          </NotificationListener>
        </Expanded>
      </Column>
    );
  }

  private _reportReading(): void {
    const { lessonId, enterFrom } = this.widget;
    const { spans, seconds } = this._readingTime.stop();
    if (seconds > 0) {
      void TallyoUtil.onEventV3('enter_page', {
        content: 'lesson_material',
        enter_from: enterFrom,
        lesson_id: lessonId.id,
        lesson_type: logLessonType(lessonId),
        lesson_name: this._lessonName,
        duration: String(seconds),
      });
    }
    if (spans.length === 0) return;
    const request = ReqOfReportLessonStudyDuration.from({
      studyScene: StudyScene.STUDY_SCENE_LESSON_PROFILE,
      studyDurations: spans.map(({ start, end }) =>
        LessonStudyDuration.from({ lessonId: lessonId.id, startTime: BigInt(start), endTime: BigInt(end) }),
      ),
    });
    void studyTimeReports.send(this._reader, request);
  }
}

export const LessonProfile = view(LessonProfileState);

/** A list of a known kind with messages gives one tab, any other none. */
function tabsOf({ type, msgs }: BubbleList) {
  const kind = TAB_KINDS[type];
  if (!kind || msgs.length === 0) return [];
  const cell = (message: BubbleList['msgs'][number], position: number) => (
    <Fragment key={position}>{kind.cell(message, position === msgs.length - 1)}</Fragment>
  );
  return [{ title: kind.title, cells: msgs.map(cell) }];
}
