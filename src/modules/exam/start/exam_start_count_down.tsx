import { Palette } from '@/constants/palette';
import { countDown } from '@/infra/util/timing/count_down';
import { VTImage } from '@/infra/widget/image/vt_image';
import { latinBold, regular, semibold } from '@/infra/widget/text/text_styles';
import { BackdropBlur, Box, Column, SafeArea, SizedBox, State, Text, view, withOpacity } from '@/toolkit';
import { ExamColors } from '../exam_look';

export const START_COUNT_DOWN_SECONDS = 3;

/** Counts 3, 2, 1 over the blurred first question of a placement test. */
class ExamStartCountDownPageState extends State<{ cutCallBack(): void }> {
  private _countDown = START_COUNT_DOWN_SECONDS;

  override initState() {
    countDown(this, START_COUNT_DOWN_SECONDS, (left) => {
      if (left === 0) this.widget.cutCallBack();
      else this.setState(() => (this._countDown = left));
    });
  }

  build() {
    return (
      <BackdropBlur sigma={29}>
        <Box color={withOpacity(Palette.white, 0.7)}>
          <SafeArea>
            <Column main="center">
              <Text style={semibold(24, ExamColors.ink)}>测试正式开始，加油</Text>
              <SizedBox height={40} />
              <Text style={latinBold(140, Palette.mint)}>{this._countDown}</Text>
              <SizedBox height={48} />
              <VTImage.asset url="assets/images/exam/exam_countdown_quotation.png" width={21} height={16} />
              <SizedBox height={12} />
              <Text style={regular(15, Palette.textSecondary)}>{'每题只有一次答题机会，要专心哦~ '}</Text>
            </Column>
          </SafeArea>
        </Box>
      </BackdropBlur>
    );
  }
}

export const ExamStartCountDownPage = view(ExamStartCountDownPageState);
