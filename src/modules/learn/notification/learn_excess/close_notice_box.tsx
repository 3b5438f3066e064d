import type { ReactNode } from 'react';
import { AnimationController, FadeTransition, Positioned, SizedBox, Stack, State, view } from '@/toolkit';
import { whileOpen } from '../pop_up_dialog';
import { WhiteClose } from '../white_close';

export interface CloseNoticeBoxProps {
  width: number;
  height: number;
  /** Replaces the close mark's action, which is to close the dialog. */
  callback?(): void | Promise<void>;
  children: ReactNode;
}

const FADE_MS = 120;

/** A pop-up of a fixed size, with a close mark that fades in under it. */
class CloseNoticeBoxState extends State<CloseNoticeBoxProps> {
  private readonly _fade = this.own(new AnimationController({ duration: FADE_MS }));

  override initState() {
    void this._fade.forward();
  }

  build() {
    const { width, height, callback = () => this.context.route?.close(), children } = this.widget;
    return (
      <Stack>
        <SizedBox width={width} height={height}>
          {children}
        </SizedBox>
        <Positioned left={width / 2 - 12} top={height + 20}>
          <FadeTransition by={this._fade}>
            <WhiteClose onTap={whileOpen(this.context, callback)} />
          </FadeTransition>
        </Positioned>
      </Stack>
    );
  }
}

export const CloseNoticeBox = view(CloseNoticeBoxState);
