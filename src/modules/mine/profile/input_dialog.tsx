/** A text prompt at the bottom of the screen that stays above the keyboard. */
import { Palette } from '@/constants/palette';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Align,
  AnimatedPadding,
  Box,
  type BuildContext,
  Column,
  Curves,
  Expanded,
  MediaInfo,
  Row,
  SizedBox,
  Stack,
  State,
  showGeneralDialog,
  Text,
  TextEditingController,
  TextField,
  type TextFieldProps,
  view,
} from '@/toolkit';

const KEYBOARD_FOLLOW_MS = 420;
const MAX_NAME_LENGTH = 20;

const fieldStyle = regular(16, 0xff505050);
const hintStyle = regular(12, 0xff959ba0);
const buttonStyle = medium(14, Palette.white);

/**
 * Base of the input dialogs. Submitting closes the route with the trimmed text, unless that is empty; a tap outside the
 * panel closes it with nothing.
 */
export abstract class InputPanelState<P extends object = object> extends State<P> {
  protected readonly controller = this.own(new TextEditingController());

  /** Changes to the field, which by default takes one line of any length. */
  protected readonly field: TextFieldProps = {};

  private get _isEnabled(): boolean {
    return this.controller.text.trim() !== '';
  }

  private readonly _submit = () => {
    if (this._isEnabled) this.context.route?.close(this.controller.text.trim());
  };

  override initState() {
    this.own(this.controller.listen(() => this.setState()));
  }

  build(context: BuildContext) {
    const bottom = MediaInfo.of(context).viewInsets.bottom;
    return (
      <Stack fit="expand">
        <VTGestureDetector behavior="translucent" excludeFromSemantics onTap={() => context.route?.close()}>
          <SizedBox />
        </VTGestureDetector>
        <Align alignment="bottomCenter">
          <AnimatedPadding padding={{ bottom }} duration={KEYBOARD_FOLLOW_MS} curve={Curves.easeOut}>
            {this._buildPanel()}
          </AnimatedPadding>
        </Align>
      </Stack>
    );
  }

  private _buildPanel() {
    const { viewInsets, viewPadding } = MediaInfo.of(this.context);
    const homeIndicator = viewInsets.bottom > 0 ? 0 : viewPadding.bottom;
    return (
      <Box width={500} height={170 + homeIndicator} color={Palette.white}>
        <Column cross="stretch">
          <Box height={88} margin={{ horizontal: 20, top: 20, bottom: 16 }} color={0xfff5f5f5}>
            <Box
              padding={{ left: 16, vertical: 16 }}
              radius={{ topLeft: 9, topRight: 9 }}
              color={0xfff6f8fb}
              border={{ bottom: { color: Palette.black, width: 1 } }}
              clip
            >
              <TextField
                controller={this.controller}
                autofocus
                autocorrect={false}
                style={fieldStyle}
                cursorColor={0xff2a90d7}
                scrollMargin={68}
                onSubmitted={this._submit}
                {...this.field}
              />
            </Box>
          </Box>
          <Box padding={{ horizontal: 20 }}>
            <Row>
              <Expanded>
                <Text style={hintStyle}>支持中英文，数字(20个字内)</Text>
              </Expanded>
              <VTGestureDetector onTap={this._isEnabled ? this._submit : undefined}>
                <Box
                  width={60}
                  height={36}
                  radius={18}
                  color={this._isEnabled ? Palette.green : Palette.dividerCool}
                  alignment="center"
                >
                  <Text style={buttonStyle}>提交</Text>
                </Box>
              </VTGestureDetector>
            </Row>
          </Box>
        </Column>
      </Box>
    );
  }
}

class InputDialogState extends InputPanelState<{ name?: string }> {
  protected override readonly field: TextFieldProps = {
    keyboardType: 'multiline',
    textInputAction: 'done',
    maxLines: 3,
    maxLength: MAX_NAME_LENGTH,
  };

  override initState() {
    this.controller.text = this.widget.name ?? '';
    super.initState();
  }
}

const NameDialog = view(InputDialogState);

export const InputDialog = {
  /** Asks for a nickname. Resolves with the trimmed text, never empty, or with `undefined` if dismissed. */
  show: (context: BuildContext, name?: string) => showGeneralDialog<string>(context, () => <NameDialog name={name} />),
};
