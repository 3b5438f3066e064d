/** The textbook button over the map, which occasionally shows the learner's level instead. */
import { Palette } from '@/constants/palette';
import { VTLifecycleState, VTStateMixin } from '@/infra/base';
import { pushPage } from '@/infra/router/push_page';
import { TallyoUtil } from '@/infra/util/log/tallyo_util';
import { FilterAction } from '@/infra/util/timing/filter_action';
import { UIUtil } from '@/infra/util/ui_util';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, lazyPage, Picture, Positioned, Stack, view } from '@/toolkit';
import { learnMapLevelNotifier } from './learn_notifier';
import { getCurrentMilestoneImg } from './map/background/map_look';
import { UserLevelAnimation } from './user_level_animation';

const LearnMaterialPage = lazyPage(async () => (await import('./material/learn_material_page')).LearnMaterialPage);

export interface LearnLevelProps {
  /** True if the data came from a home response, false if from a milestone response. */
  isFromHomeReq: boolean;
}

const textbook = { target_type: 'cell', content: 'textbook', position: 'study_tab' };

export class LearnLevelState extends VTStateMixin(VTLifecycleState<LearnLevelProps>) {
  private readonly _shows = new FilterAction();

  /** Renders the button without the level animation. */
  static genTextBook() {
    return bookAndLevel();
  }

  override initState() {
    super.initState();
    this.own(learnMapLevelNotifier.listen(() => queueMicrotask(() => this.setState())));
  }

  build() {
    const isShown = learnMapLevelNotifier.value === 0;
    return (
      <Stack>
        {isShown && (
          <Positioned left={16} top={UIUtil.getNotchTopPadding(this.context) + 12}>
            {this._textBook()}
          </Positioned>
        )}
      </Stack>
    );
  }

  private _textBook() {
    if (this.widget.isFromHomeReq) this._shows.action({ action: () => void TallyoUtil.onEventV3('show', textbook) });
    return (
      <VTGestureDetector semanticsLabel="教材" onTap={() => void this._openMaterial()}>
        {this._textBookFace()}
      </VTGestureDetector>
    );
  }

  private _textBookFace() {
    const img = getCurrentMilestoneImg();
    if (!img) return bookAndLevel();
    return <UserLevelAnimation orgChild={bookAndLevel()} levelChild={bookAndLevel(img)} imgName={img} />;
  }

  private async _openMaterial(): Promise<void> {
    void TallyoUtil.onEventV3('click', textbook);
    await pushPage(this.context, <LearnMaterialPage enterFrom="study_tab" />);
  }
}

export const LearnLevel = view(LearnLevelState);

/** @param levelImg replaces the textbook icon */
function bookAndLevel(levelImg?: string) {
  return (
    <Box
      width={44}
      height={44}
      margin={{ right: 16 }}
      color={Palette.white}
      radius={22}
      shadow={levelImg ? { color: 0x3324bf6e, y: 1, blur: 4 } : undefined}
      clip
    >
      <Picture src={levelImg ?? 'assets/images/learn/ic_textbook.png'} fit={levelImg ? 'cover' : 'fill'} />
    </Box>
  );
}
