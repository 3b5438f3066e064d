/** The feedback form: a type from the server's list, a description, up to four pictures and an optional contact. */
import type { ReactNode } from 'react';
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RETRY_LATER_TIP } from '@/constants/tips';
import { VTAppBar, VTNetPageMixin } from '@/infra/base';
import { leavePage } from '@/infra/router/leave_page';
import { askServer } from '@/infra/util/ask_server';
import { UIUtil } from '@/infra/util/ui_util';
import { latin, medium, styleIn } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { debugPrint } from '@/platform';
import { type FeedbackOption, FeedbackSource, ReqOfGetFeedbackOptions } from '@/protocol/common';
import {
  Box,
  type BoxProps,
  Column,
  characters,
  Expanded,
  MediaInfo,
  Positioned,
  Row,
  ScrollView,
  Stack,
  State,
  Text,
  TextEditingController,
  TextField,
  unfocus,
  view,
} from '@/toolkit';
import { MAX_PICTURES, PictureTiles, tileSide } from './picture_tiles';
import { type PickedImage, sendFeedback } from './send_feedback';

const MIN_LENGTH = 10;
const MAX_LENGTH = 100;

const regular = TextFont.PingFangSCRegular;
const headingStyle = medium(16);
const bodyStyle = styleIn(regular, 14);
const subtitleStyle = styleIn(regular, 13, Palette.textHint);
const hintStyle = styleIn(regular, 14, Palette.textDisabled);
const counterStyle = latin(12, Palette.textHint);
const contactStyle = latin(16);

class FeedBackPageState extends VTNetPageMixin(State) {
  private readonly _suggestController = this.own(new TextEditingController());
  private readonly _contactController = this.own(new TextEditingController());
  private _options: readonly FeedbackOption[] = [];
  private _selectedOptionId?: bigint;
  private _pictures: readonly PickedImage[] = [];

  override get resizeToAvoidBottomInset() {
    return true;
  }

  override initState() {
    super.initState();
    this.own(this._suggestController.listen(() => this.setState()));
    void this.loadData();
  }

  override async request() {
    const request = ReqOfGetFeedbackOptions.from({ source: FeedbackSource.FEEDBACK_APP });
    const response = await askServer((api) => api.GetFeedbackOptions(request));
    return () => {
      if (this.serverErrorInterceptor(response)) return;
      this._options = response.options;
      this.setNormalState();
    };
  }

  override buildAppBar() {
    return <VTAppBar titleText="客服反馈" />;
  }

  buildDataWidget() {
    const hasKeyboard = MediaInfo.of(this.context).viewInsets.bottom >= 1;
    return (
      <VTGestureDetector behavior="translucent" excludeFromSemantics onTap={unfocus}>
        <Column cross="stretch">
          <Expanded>
            <ScrollView padding={{ horizontal: 16, bottom: 16 }}>
              <Column mainSize="min" cross="stretch">
                <Section heading="反馈类型" padding={16}>
                  <Column mainSize="min" cross="stretch" gap={16}>
                    {this._options.map((option) => this._buildTypeItem(option))}
                  </Column>
                </Section>
                <Section heading="问题建议">{this._buildSuggestion()}</Section>
                <Section heading="联系电话或邮箱（选填）" height={56} padding={16}>
                  <TextField
                    controller={this._contactController}
                    keyboardType="email"
                    style={contactStyle}
                    hint="选填，便于和您同步反馈进展"
                    hintStyle={hintStyle}
                    cursorColor={Palette.green}
                    scrollMargin={32}
                  />
                </Section>
              </Column>
            </ScrollView>
          </Expanded>
          {!hasKeyboard && this._commitButton()}
        </Column>
      </VTGestureDetector>
    );
  }

  private get _length(): number {
    return characters(this._suggestController.text).length;
  }

  private _buildTypeItem({ optionId, feedback, feedbackText }: FeedbackOption): ReactNode {
    const isSelected = optionId === this._selectedOptionId;
    const select = () => {
      unfocus();
      this.setState(() => (this._selectedOptionId = optionId));
    };
    const ring = { color: isSelected ? Palette.green : Palette.textDisabled };
    return (
      <VTGestureDetector key={optionId} behavior="opaque" onTap={select}>
        <Row gap={12}>
          <Expanded>
            <Column mainSize="min" cross="start">
              <Text style={bodyStyle}>{feedback}</Text>
              {feedbackText && <Text style={subtitleStyle}>{feedbackText}</Text>}
            </Column>
          </Expanded>
          <Box width={20} height={20} shape="circle" color={Palette.white} border={ring} alignment="center">
            {isSelected && <Box width={12} height={12} shape="circle" color={Palette.green} />}
          </Box>
        </Row>
      </VTGestureDetector>
    );
  }

  private _buildSuggestion(): ReactNode {
    const pictures = this._pictures;
    // With the add tile, three pictures fill the row, so the counter moves above it.
    const isRowFull = pictures.length >= MAX_PICTURES - 1;
    return (
      <Stack>
        <Column mainSize="min" cross="stretch">
          <Box padding={{ horizontal: 16, top: 16, bottom: 28 }}>
            <TextField
              controller={this._suggestController}
              keyboardType="multiline"
              textInputAction="done"
              minLines={2}
              maxLines={5}
              maxLength={MAX_LENGTH}
              style={bodyStyle}
              hint="请输入不少于10个字的描述"
              hintStyle={hintStyle}
              cursorColor={Palette.green}
            />
          </Box>
          <Box padding={{ left: 4 }}>
            <PictureTiles
              pictures={pictures}
              onAdd={(added) => this._setPictures([...this._pictures, added].slice(0, MAX_PICTURES))}
              onRemove={(removed) => this._setPictures(this._pictures.filter((one) => one !== removed))}
            />
          </Box>
        </Column>
        <Positioned right={12} bottom={isRowFull ? tileSide() + 16 : 12}>
          <Text style={counterStyle}>{`${this._length}/${MAX_LENGTH}`}</Text>
        </Positioned>
      </Stack>
    );
  }

  private _commitButton(): ReactNode {
    const bottom = UIUtil.getNotchBottomPadding(this.context);
    const commitDisabled = this._selectedOptionId === undefined || this._length < MIN_LENGTH;
    return (
      <Box height={80 + bottom} padding={{ horizontal: 16, bottom }} alignment="center">
        <VTButton data="提交" width={343} disable={commitDisabled} onTap={() => void this._upLoad()} />
      </Box>
    );
  }

  private _setPictures(pictures: readonly PickedImage[]): void {
    this.setState(() => (this._pictures = pictures));
  }

  private async _upLoad(): Promise<void> {
    if (this.logoutInterceptor()) return;
    const feedback = {
      feedbackOptionId: String(this._selectedOptionId ?? ''),
      userComment: this._suggestController.text,
      email: this._contactController.text,
      pictures: this._pictures,
    };
    try {
      const isSent = await ToastUtil.duringLoading(() => sendFeedback(feedback), '正在提交');
      if (isSent) leavePage(this.context);
      ToastUtil.showShortToast(isSent ? '提交成功' : '网络不好，请稍后重试');
    } catch (error) {
      debugPrint(error);
      ToastUtil.showShortToast(RETRY_LATER_TIP);
    }
  }
}

export const FeedBackPage = view(FeedBackPageState);

function Section({ heading, ...box }: BoxProps & { heading: string }) {
  return (
    <>
      <Box padding={{ top: 20, bottom: 12 }}>
        <Text style={headingStyle}>{heading}</Text>
      </Box>
      <Box radius={12} color={Palette.backgroundLight} {...box} />
    </>
  );
}
