/** The view of a lesson before it is studied: a collapsing cover, the steps on a timeline, and the buttons. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTStatusBarModeState } from '@/infra/base';
import { UIUtil } from '@/infra/util/ui_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { VTImageClipMode } from '@/infra/widget/image/vt_image_clip_mode';
import { semibold } from '@/infra/widget/text/text_styles';
import { VTButton } from '@/infra/widget/vt_button';
import {
  AnimatedBuilder,
  BouncingScrollPhysics,
  Box,
  type BuildContext,
  Column,
  Expanded,
  MediaInfo,
  mixColors,
  Padding,
  Picture,
  Positioned,
  Row,
  ScrollController,
  ScrollView,
  SizedBox,
  Stack,
  State,
  Text,
  view,
  withOpacity,
} from '@/toolkit';
import { appBarAlpha, DetailAppBar, DetailBottomBar, type ScrollingAppBarProps } from './detail_bars';
import { LessonDetailCard } from './lesson_detail_card';
import type { LessonDetailModel } from './lesson_detail_model';
import { LessonTag } from './lesson_tag';
import { TemplateText } from './template_text';

/** Both without the top inset. */
const HEADER_HEIGHT = 260;
const COLLAPSED_HEADER_HEIGHT = 44;

/** The whole picture: its URL must not change with the header's height. */
const COVER_MODE = new VTImageClipMode({ type: 'object' });

export const lessonTitleStyle = semibold(28, Palette.white);

class LessonDetailUIState extends State<{ model: LessonDetailModel }> {
  private readonly _controller = this.own(new ScrollController());
  private readonly _physics = new BouncingScrollPhysics();

  build(context: BuildContext) {
    const { title, cardModels, bottomButtons, onSwitchLesson } = this.widget.model;
    const { size } = MediaInfo.of(context);
    const top = UIUtil.getNotchTopPadding(context);
    return (
      <Box color={Palette.white}>
        <Stack fit="expand">
          <AnimatedBuilder by={this._controller}>{() => this._cover(top)}</AnimatedBuilder>
          <ScrollView controller={this._controller} physics={this._physics}>
            {/* One pixel more than the screen, so that a short lesson can be dragged too. */}
            <Box minHeight={size.height + 1}>
              <Column mainSize="min" cross="stretch">
                {this._header(top)}
                <Box color={Palette.white} padding={{ bottom: 80 + UIUtil.getNotchBottomPadding(context) }}>
                  <Column mainSize="min" cross="stretch">
                    {cardModels.map((card) => (
                      <LessonDetailCard key={card.index} model={card} />
                    ))}
                  </Column>
                </Box>
              </Column>
            </Box>
          </ScrollView>
          <LessonDetailAppbar title={title} controller={this._controller} onSwitchLesson={onSwitchLesson} />
          <DetailBottomBar color={Palette.white} lineColor={Palette.background}>
            <Row gap={15}>
              {bottomButtons.map(({ content, buttonStyle, isDisable, onTap }) => (
                <Expanded key={content}>
                  <VTButton data={content} style={buttonStyle} disable={isDisable} onTap={onTap} />
                </Expanded>
              ))}
            </Row>
          </DetailBottomBar>
        </Stack>
      </Box>
    );
  }

  private _cover(top: number): ReactNode {
    const { coverImageUrl: url, isCoverImgFromNet } = this.widget.model;
    const height = top + Math.max(HEADER_HEIGHT - this._controller.offset, COLLAPSED_HEADER_HEIGHT);
    const size = { width: Infinity, height };
    return (
      <Positioned left={0} top={0} right={0} height={height}>
        <Stack fit="expand">
          {isCoverImgFromNet ? (
            <VTImage url={url} mode={COVER_MODE} {...size} />
          ) : (
            <VTImage.asset url={url} {...size} />
          )}
          <Box color={withOpacity(Palette.text, 0.6)} />
        </Stack>
      </Positioned>
    );
  }

  private _header(top: number): ReactNode {
    const { tagType, title, templateTextData } = this.widget.model;
    return (
      <SizedBox height={HEADER_HEIGHT + top}>
        <Column main="end" cross="stretch">
          <Padding padding={{ horizontal: 16, bottom: 24 }}>
            <Column mainSize="min" cross="start" gap={8}>
              <LessonTag tagType={tagType} />
              <Text style={lessonTitleStyle} maxLines={1} overflow="ellipsis">
                {title}
              </Text>
              <TemplateText data={templateTextData} />
            </Column>
          </Padding>
          <Row>
            <Picture src="assets/images/lesson/ic_lesson_decor_left.png" width={32} height={32} />
            <Expanded>
              <Box height={32} color={Palette.white} />
            </Expanded>
            <Picture src="assets/images/lesson/ic_lesson_decor_right.png" width={32} height={32} />
          </Row>
        </Column>
      </SizedBox>
    );
  }
}

export const LessonDetailUI = view(LessonDetailUIState);

/** Turns from clear to white as the content scrolls, and keeps the status bar icons readable. */
class LessonDetailAppbarState extends VTStatusBarModeState<ScrollingAppBarProps> {
  override initState() {
    super.initState();
    this.own(this.widget.controller.listen(() => this.setState(() => this._setStatusByAlpha())));
  }

  build() {
    const alpha = appBarAlpha(this.widget.controller);
    return (
      <DetailAppBar
        {...this.widget}
        background={Palette.white}
        titleColor={Palette.text}
        lineColor={Palette.background}
        iconColor={mixColors(Palette.white, Palette.slate, alpha)}
        pillColor={mixColors(withOpacity(Palette.text, 0.3), Palette.background, alpha)}
      />
    );
  }

  private _setStatusByAlpha(): void {
    this.setStatusBarDarkMode(appBarAlpha(this.widget.controller) <= 0.5);
  }
}

const LessonDetailAppbar = view(LessonDetailAppbarState);
