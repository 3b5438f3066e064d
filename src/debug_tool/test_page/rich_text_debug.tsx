/*
 * Shows one sentence through the app's rich text widget, for trying out taps on words and
 * highlighted matches. The matching span is nested in a splitting span, so both treatments apply
 * to the same text. The page holds no state of its own.
 */
import { Palette } from '@/constants/palette';
import { RecognizerRichText } from '@/infra/rich_text/recognizer_rich_text';
import { MatchTextSpan, SplitTextSpan } from '@/infra/rich_text/text_span/split_text_span';
import { VTButton } from '@/infra/widget/vt_button';
import { Column, Padding, State, TextStyle, view } from '@/toolkit';
import { ToolPage } from '../tool_page';

/** A sentence with word lookup and match highlighting, and a button that rebuilds it from new spans. */
class RichTextDebugState extends State {
  build() {
    // Created inside `build` so that each rebuild passes new span objects; kept in a field, the
    // same span would be reused and the button would exercise less.
    const sentence = new MatchTextSpan({
      text: "Hey guy Let's Colors talk a about Colors",
      style: new TextStyle({ color: Palette.black, fontSize: 30 }),
      matchText: 'color',
      matchStyle: new TextStyle({ color: 0xfff44336 }),
    });
    return (
      <ToolPage title="Rich Text">
        <Padding padding={{ horizontal: 20, top: 20 }}>
          <Column gap={20}>
            <RecognizerRichText
              text={new SplitTextSpan({ children: [sentence] })}
              tapTextStyle={new TextStyle({ backgroundColor: 0xff795548 })}
            />
            <VTButton.gold text="set state" onTap={() => this.setState()} />
          </Column>
        </Padding>
      </ToolPage>
    );
  }
}

export const RichTextDebug = view(RichTextDebugState);
