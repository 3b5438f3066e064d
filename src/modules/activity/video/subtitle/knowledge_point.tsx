import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { JsonRichText } from '@/infra/widget/text/json_rich_text';
import { regular } from '@/infra/widget/text/text_styles';
import { debugPrint } from '@/platform';
import { type KeyPointSubtitle, KeyPointType } from '@/protocol/common';
import {
  AnimationController,
  Box,
  Column,
  Moving,
  Padding,
  Picture,
  Positioned,
  SpringSimulation,
  Stack,
  State,
  TextStyle,
  view,
  withOpacity,
} from '@/toolkit';

interface Props {
  keyPoint: KeyPointSubtitle;
  showsChinese: boolean;
}

const HEADERS: Partial<Record<KeyPointType, string>> = {
  [KeyPointType.KEY_POINT_TYPE_NORMAL]: 'assets/images/lesson/ic_kp_decor_title.png',
  [KeyPointType.KEY_POINT_TYPE_VOCABULARY]: 'assets/images/lesson/important_word.png',
  [KeyPointType.KEY_POINT_TYPE_GRAMMAR]: 'assets/images/lesson/key_grammar.png',
  [KeyPointType.KEY_POINT_TYPE_SENTENCE]: 'assets/images/lesson/useful_sentence.png',
};

const ENTRANCE = new SpringSimulation({ mass: 1, stiffness: 405.82, damping: 22.59 }, 0.7, 1, 0);
const FADE_MS = 100;

const whiteText = (fontSize: number) => regular(fontSize, Palette.white);
const englishStyle = whiteText(24);
const chineseStyle = whiteText(16);
const tapStyle = new TextStyle({ color: Palette.green, backgroundColor: Palette.white });
const richText = {
  position: 'subtitle',
  markupStyle: new TextStyle({ color: 0xffd2f250, decoration: 'none' }),
  englishFont: TextFont.AvenirNextBold,
  chineseFont: TextFont.PingFangSCSemibold,
};

/** The card that replaces a key-point line. It springs in for each new text, and is hidden without an English one. */
class KnowledgePointAnimState extends State<Props> {
  /** The spring overshoots 1. */
  private readonly _scale = this.own(new AnimationController({ upperBound: 2 }));
  private readonly _fade = this.own(new AnimationController({ duration: FADE_MS }));

  override initState() {
    this._forward();
  }

  override didUpdateWidget({ keyPoint: old }: Props) {
    const { englishText, chineseText } = this.widget.keyPoint;
    if (englishText === old.englishText && chineseText === old.chineseText) return;
    debugPrint(`kp: ${englishText}, ${chineseText}`);
    this._forward();
  }

  build() {
    return (
      <Moving by={[this._scale, this._fade]} className="tk-one" style={this._style}>
        <Card {...this.widget} />
      </Moving>
    );
  }

  /** Without a layer of its own, every frame of the spring would repaint the card and the shade under it. */
  private readonly _style = () => ({
    transform: `scale(${this._scale.value})`,
    opacity: this._fade.value,
    willChange: 'transform, opacity',
  });

  private _forward(): void {
    if (!this.widget.keyPoint.englishText) return;
    void this._fade.forward(0);
    void this._scale.animateWith(ENTRANCE);
  }
}

export const KnowledgePointAnim = view(KnowledgePointAnimState);

function Card({ keyPoint: { englishText, chineseText, pointType }, showsChinese }: Props) {
  const header = HEADERS[pointType];
  return (
    <Stack>
      <Box
        width={Infinity}
        gradient={{ colors: [Palette.emerald, 0xff00e385] }}
        radius={{ topLeft: 8, topRight: 32, bottomLeft: 32, bottomRight: 8 }}
        shadow={{ color: withOpacity(0xffe6fff2, 0.2), y: 4, blur: 16 }}
        clip
      >
        <Stack>
          <Positioned right={0} bottom={0}>
            <Picture src="assets/images/lesson/ic_kp_decor_1.png" />
          </Positioned>
          <Positioned left={0} top={0} right={0} height={56}>
            <Box color={withOpacity(0xff00f4a2, 0.3)} padding={{ left: 107, top: 4 }} alignment="topLeft">
              {header && <Picture src={header} />}
            </Box>
          </Positioned>
          <Padding padding={{ horizontal: 20, top: 72, bottom: 16 }}>
            <Column mainSize="min" cross="start" gap={4}>
              <JsonRichText
                {...richText}
                jsonValue={englishText}
                wholeStyle={englishStyle}
                tapStyle={tapStyle}
                reportOriginalSentence
              />
              {showsChinese && chineseText && (
                <JsonRichText {...richText} jsonValue={chineseText} wholeStyle={chineseStyle} />
              )}
            </Column>
          </Padding>
        </Stack>
      </Box>
      <Positioned left={23} top={-14}>
        <Picture src="assets/images/lesson/ic_kp_decor.png" />
      </Positioned>
    </Stack>
  );
}
