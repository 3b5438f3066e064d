/** The route and the frame that both correction pages share. */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { VTAppBar, VTAppBarBackButton } from '@/infra/base';
import { BackdropBlur, Box, type BuildContext, Curves, ModalRoute, Moving, useBuildContext } from '@/toolkit';

const SLIDE_MS = 300;
const FROST = 0xe5ffffff;

/** Slides a page up from the bottom. The page beneath stays painted, so that it shows through. */
export class TutorialOverlay extends ModalRoute<void> {
  override opaque = false;

  constructor(readonly child: ReactNode) {
    super({}, SLIDE_MS);
  }

  buildPage(): ReactNode {
    return this.child;
  }

  override buildTransitions(_context: BuildContext, child: ReactNode): ReactNode {
    const style = () => ({ transform: `translateY(${(1 - Curves.ease(this.animation.value)) * 100}%)` });
    return (
      <Moving by={this.animation} style={style}>
        {child}
      </Moving>
    );
  }
}

/** Frosted glass that fills its parent. */
export function Frosted({ children }: { children?: ReactNode }) {
  return (
    <BackdropBlur sigma={30}>
      <Box color={FROST} width={Infinity} height={Infinity}>
        {children}
      </Box>
    </BackdropBlur>
  );
}

export function CorrectionAppBar({ title }: { title: string }) {
  const context = useBuildContext();
  const close = <VTAppBarBackButton.dismissIcon color={Palette.text} onLeadingTab={() => context.route?.close()} />;
  return <VTAppBar titleText={title} backgroundColor={Palette.transparent} leftAction={close} />;
}
