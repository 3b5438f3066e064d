import { type ReactNode, useRef } from 'react';
import { AlphaAnimationWidget } from '@/infra/widget/animation/alpha_animation_widget';
import { BottomAppearAnimation } from '@/infra/widget/animation/bottom_appear_animation';
import { Box, type Color, IgnorePointer, Opacity, Stack, useBuildContext } from '@/toolkit';
import { ActivityInherited } from '../../activity_inherited';
import { ActivityBottomButton, activityBottomButtonH } from '../../widget/chat_buttons';
import { recordBottomH } from './record_bottom';

interface Props {
  /** A hidden bar stays mounted, so its record control keeps its count of attempts. */
  visible: boolean;
  /** The next button slides up in place of the record control. */
  showNext: boolean;
  onNext(): void;
  /** Behind the next button. */
  nextColor?: Color;
  /** The record control. */
  children: ReactNode;
}

/** The bottom of an oral page. Whatever is faded out takes no taps. */
export function RecordOrNextBar({ visible, showNext, onNext, nextColor, children }: Props) {
  const context = useBuildContext();
  // Not mounted before it is first due, or screen readers would offer it; kept afterwards for its slide out.
  const hasNext = useRef(false);
  hasNext.current ||= showNext;
  return (
    <IgnorePointer ignoring={!visible}>
      <Opacity opacity={visible ? 1 : 0}>
        <Box height={recordBottomH(context)}>
          <Stack fit="expand" clip>
            <IgnorePointer ignoring={showNext}>
              <AlphaAnimationWidget show={!showNext}>{children}</AlphaAnimationWidget>
            </IgnorePointer>
            <BottomAppearAnimation show={showNext} childH={activityBottomButtonH(context)}>
              <IgnorePointer ignoring={!showNext}>
                {hasNext.current && (
                  <Box color={nextColor}>
                    <ActivityBottomButton
                      buttonText={ActivityInherited.of(context)?.nextButtonContent() ?? ''}
                      onTap={onNext}
                    />
                  </Box>
                )}
              </IgnorePointer>
            </BottomAppearAnimation>
          </Stack>
        </Box>
      </Opacity>
    </IgnorePointer>
  );
}
