/** An iOS-style action sheet: a group of actions and a cancel button that slide up over the dimmed page. */
import { Fragment, type ReactNode } from 'react';
import { Curves } from '../animation/curves';
import { Moving } from '../animation/moving';
import type { BuildContext } from '../core/context';
import { Align, Box, Hairline } from '../layout/box';
import { Column } from '../layout/flex';
import { SafeArea } from '../layout/safe_area';
import { pushOver } from '../navigation/dialog_route';
import { ModalRoute } from '../navigation/route';
import { Text } from '../text/text';
import { TextStyle } from '../text/text_style';
import { Pressable } from './pressable';

interface SheetAction<T> {
  /**
   * Also the React key within its group, so the texts of one group have to differ.
   */
  text: string;
  /** What the sheet resolves with. */
  value: T;
  /** Shown in bold. */
  isDefault?: boolean;
  /** Shown in red. */
  isDestructive?: boolean;
}

export interface ActionSheetOptions<T> {
  actions: readonly SheetAction<T>[];
  /**
   * Drawn as a group of its own below the actions. A tap on it resolves with its `value`, not with
   * `undefined`.
   */
  cancel?: SheetAction<T>;
}

/** Resolves with the tapped action's value, or with `undefined` after a tap on the barrier or the back key. */
export function showActionSheet<T>(context: BuildContext, options: ActionSheetOptions<T>): Promise<T | undefined> {
  return pushOver(context, new ActionSheetRoute(options), { useRootNavigator: true });
}

const SLIDE_DURATION_MS = 335;

class ActionSheetRoute<T> extends ModalRoute<T> {
  override opaque = false;
  /**
   * Black with alpha 0x66, which is 102 of 255 or 40 percent, so the page below shows through
   * dimmed.
   */
  override barrierColor = 0x66000000;
  override barrierDismissible = true;

  constructor(private readonly options: ActionSheetOptions<T>) {
    super({ name: 'action_sheet' }, SLIDE_DURATION_MS);
  }

  buildPage(): ReactNode {
    const { actions, cancel } = this.options;
    // A percentage in `translateY` refers to the element's own height, so the sheet needs no
    // measuring. A curve output of 0 puts it one full height below its place, 0.75 leaves 25
    // percent to go, and 1 puts it at rest. It is a function so that each call reads the current
    // animation value.
    const slide = () => ({ transform: `translateY(${(1 - Curves.easeOut(this.animation.value)) * 100}%)` });
    return (
      <Align alignment="bottomCenter">
        <Moving by={this.animation} className="tk-one" style={slide}>
          <SafeArea top={false} minimum={8}>
            <Column mainSize="min" gap={8}>
              {this.group(actions)}
              {cancel && this.group([cancel])}
            </Column>
          </SafeArea>
        </Moving>
      </Align>
    );
  }

  /**
   * Clips its content, or the pressed background of the first and last button would cover the
   * rounded corners. A hairline precedes every action but the first, so three actions get two
   * lines. A tap closes the route with the value of that action.
   */
  private group(actions: readonly SheetAction<T>[]): ReactNode {
    return (
      <Box color={0xfff9f9f9} radius={14} clip>
        <Column mainSize="min">
          {actions.map((action, index) => (
            <Fragment key={action.text}>
              {index > 0 && <Hairline color={0x33000000} />}
              <ActionButton action={action} onTap={() => this.close(action.value)} />
            </Fragment>
          ))}
        </Column>
      </Box>
    );
  }
}

/**
 * Only draws the action, hence `unknown` for the value type: the value travels in the `onTap`
 * closure made by `group`. Bold and red are independent and can be combined.
 */
function ActionButton({ action, onTap }: { action: SheetAction<unknown>; onTap(): void }) {
  const color = action.isDestructive ? 0xffff3b30 : 0xff007aff;
  const style = new TextStyle({ fontSize: 20, fontWeight: action.isDefault ? 600 : 400, color });
  return (
    <Pressable onTap={onTap}>
      {(pressed) => (
        <Box height={56} alignment="center" padding={{ horizontal: 10 }} color={pressed ? 0xffe6e6e6 : undefined}>
          <Text style={style} maxLines={1} overflow="ellipsis">
            {action.text}
          </Text>
        </Box>
      )}
    </Pressable>
  );
}
