/** The user's avatar on the learning map. On the path it has the user's rank or pending reviews below it. */

import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { AnswerCorrectAnimation } from '@/infra/widget/animation/answer_correct_animation';
import { RoundAvatar } from '@/infra/widget/image/round_avatar';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Account } from '@/packages/account';
import { Box, Center, type GlobalKey, Opacity, Picture, Positioned, Stack, Transform } from '@/toolkit';
import { learnMapEvents } from '../../learn_notification';
import { AVATAR_SIZE, type LearnRow } from '../path/learn_row';
import { tapAvatar } from '../path/map_taps';
import { type AvatarPlace, avatarPlace } from '../path/row_places';
import { LearnReviewInfo } from '../review/learn_review_info';
import { LearnStudyInfo } from '../study_strip/learn_study_info';
import { LearnStudyLevel } from '../study_strip/learn_study_level';

/** Extends the avatar's tap target. */
const TOUCH_MARGIN = 20;
const RANK = { width: 220, height: 24, top: 42 };
const MOST_REVIEWS = 9;

export function UserOnMap({ row, avatarKey }: { row: LearnRow; avatarKey: GlobalKey }) {
  const place = Account.instance.isLogin ? avatarPlace(row) : undefined;
  if (!place) return null;
  const { isOnEdge, x, y } = place;
  const tapped = learnMapEvents.mapTapNodeInfo;
  const isTapped = tapped?.index === row.index && tapped.isOnEdge === isOnEdge;
  const avatar = faded(place, isOnEdge ? <AvatarOnPath /> : <AvatarOnNode />);
  const touchSize = AVATAR_SIZE + 2 * TOUCH_MARGIN;
  const onTap = () => tapAvatar(row, isOnEdge);
  return (
    <>
      <Positioned
        left={x - TOUCH_MARGIN}
        top={y - TOUCH_MARGIN}
        width={touchSize}
        height={touchSize}
        globalKey={avatarKey}
      >
        <VTGestureDetector behavior="translucent" semanticsLabel="当前位置" onTap={onTap}>
          <Center>{isTapped ? <AnswerCorrectAnimation>{avatar}</AnswerCorrectAnimation> : avatar}</Center>
        </VTGestureDetector>
      </Positioned>
      {isOnEdge && <Companion row={row} place={place} onTap={onTap} />}
    </>
  );
}

function AvatarOnNode() {
  return (
    <Box
      width={AVATAR_SIZE}
      height={AVATAR_SIZE}
      color={Palette.white}
      shape="circle"
      shadow={{ color: Palette.shadowStrong, y: 1, blur: 4 }}
      alignment="center"
    >
      <RoundAvatar url={Account.instance.avatar} size={50} />
    </Box>
  );
}

function AvatarOnPath() {
  return (
    <Stack>
      <Picture src="assets/images/learn/learn_aireview_avatar.png" width={AVATAR_SIZE} height={AVATAR_SIZE} />
      <Positioned left={3} top={3}>
        <RoundAvatar url={Account.instance.avatar} size={50} />
      </Positioned>
    </Stack>
  );
}

/** Renders a top-three rank under the avatar, or else the pending reviews. */
function Companion({ row, place, onTap }: { row: LearnRow; place: AvatarPlace; onTap: () => void }) {
  const before = place.arrives ? row.endPrevNode : row.nextNode;
  const middle = place.x + AVATAR_SIZE / 2;
  if (before?.rank !== undefined && before.rank < 3) {
    const strip = <LearnStudyLevel info={new LearnStudyInfo(undefined, undefined, before.rank)} />;
    return (
      <Positioned left={middle - RANK.width / 2} top={place.y + RANK.top} width={RANK.width} height={RANK.height}>
        <VTGestureDetector onTap={onTap}>{faded(place, strip)}</VTGestureDetector>
      </Positioned>
    );
  }
  const waiting = row.endPrevNode?.reviewCount ?? 0;
  const count = waiting > 0 ? Math.min(waiting + 1, MOST_REVIEWS) : 0;
  const width = count > 0 ? 70 : 62;
  const expands = place.arrives && !place.glides;
  const bubble = <LearnReviewInfo reviewCount={count} needExpand={expands} />;
  return (
    <Positioned left={middle - width / 2} top={place.y + 45} width={width} height={20}>
      <VTGestureDetector onTap={onTap}>{expands ? bubble : faded(place, bubble)}</VTGestureDetector>
    </Positioned>
  );
}

function faded({ opacity, scale }: AvatarPlace, child: ReactNode) {
  return (
    <Opacity opacity={opacity}>
      <Transform scale={scale}>{child}</Transform>
    </Opacity>
  );
}
