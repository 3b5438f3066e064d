import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Column, useBuildContext } from '@/toolkit';
import { UserAvatarWidget } from '../../widget/avatars';
import { ChatAction } from '../../widget/chat_buttons';
import { LearnerSide } from '../chat_sides';
import { reTryLog } from '../oral_button_log';

interface Props {
  onRetryTap(): void;
  logPosition?: string;
  /** The gap above the avatar. */
  top?: number;
  needAvatar?: boolean;
}

/** Offers one more try. It reports "show" on every render, so keep the element rather than rebuilding it. */
export function RetryCell({ onRetryTap, logPosition = 'oral_pratice', top = 0, needAvatar = true }: Props) {
  const context = useBuildContext();
  reTryLog(context, 'show', logPosition);
  const onTap = () => {
    onRetryTap();
    reTryLog(context, 'click', logPosition);
  };
  return (
    <LearnerSide top={needAvatar ? top : 24}>
      <VTGestureDetector behavior="opaque" onTap={onTap}>
        <Column mainSize="min" cross="end" gap={12}>
          {needAvatar && <UserAvatarWidget diameter={40} />}
          <ChatAction icon="assets/images/lesson/ic_voice_tube.png" text="再挑战一次" />
        </Column>
      </VTGestureDetector>
    </LearnerSide>
  );
}
