/** Names and avatars of study companions. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { RoundAvatar } from '@/infra/widget/image/round_avatar';
import { PartnerText } from '@/infra/widget/text/partner_text';
import { Account } from '@/packages/account';
import type { StudyCompanion } from '@/protocol/common';
import { Box, type Color, Expanded, Positioned, Row, SizedBox, Stack } from '@/toolkit';
import { StudyCompanionExtension } from '../../data/study_companion_extension';

export const PARTNER_ORANGE = 0xffff9d00;

/**
 * The result is spread into RoundAvatar, so its keys must keep the names of that component's
 * props.
 */
const avatarOf = (companion: StudyCompanion) => ({
  url: StudyCompanionExtension.getAvatarUrl(companion),
  transform: StudyCompanionExtension.needCompressAvatar(companion),
});

/** A companion's avatar and name. For the user they come from the account, which is more recent. */
export function NoticePartner({
  companion,
  textColor = Palette.text,
}: {
  companion: StudyCompanion;
  textColor?: Color;
}) {
  const account = Account.instance;
  // Without a signed-in user the ID falls back to 0n, so a companion whose userId is 0n would then
  // be drawn from the account. Both sides are bigints, which strict equality compares by value.
  const isUser = companion.userId === (account.userID ?? 0n);
  // The account's picture is used with transform off, without asking needCompressAvatar.
  const avatar = isUser ? { url: account.avatar, transform: false } : avatarOf(companion);
  return (
    <Row gap={8}>
      <RoundAvatar {...avatar} size={32} />
      <Expanded>
        <PartnerText text={isUser ? account.name : companion.name} color={textColor} size={14} overflow="clip" />
      </Expanded>
    </Row>
  );
}

/**
 * Includes the circle that holds the count.
 */
const MAX_CIRCLES = 4;
const CIRCLE_SIZE = 24;
/**
 * Smaller than CIRCLE_SIZE, so neighbours overlap by 24 - 16 = 8.
 */
const CIRCLE_STEP = 16;
const CIRCLE = { shape: 'circle', border: { color: Palette.white, width: 0.5 }, alignment: 'center' } as const;

/** Overlapping avatars. If there are too many, the last circle counts those that are left out. */
export function AvatarWidget({ companions }: { companions: readonly StudyCompanion[] }) {
  // Four companions are all drawn. With five, the count needs a circle of its own, so three are
  // drawn and it reads 2. The count is therefore never 1.
  const drawn = companions.length > MAX_CIRCLES ? companions.slice(0, MAX_CIRCLES - 1) : companions;
  const rest = companions.length - drawn.length;
  // The children are positioned, so the width is worked out here: three companions need 24 + 2 *
  // 16 = 56, and four or more need 72. An empty list draws no circles but still takes a width of
  // 8.
  return (
    <SizedBox width={CIRCLE_SIZE + (Math.min(companions.length, MAX_CIRCLES) - 1) * CIRCLE_STEP} height={CIRCLE_SIZE}>
      <Stack>
        {drawn.map((companion, i) => (
          <Positioned key={companion.userId} left={i * CIRCLE_STEP} top={0} width={CIRCLE_SIZE} height={CIRCLE_SIZE}>
            <Box {...CIRCLE}>
              <RoundAvatar {...avatarOf(companion)} size={CIRCLE_SIZE} />
            </Box>
          </Positioned>
        ))}
        {rest > 0 && (
          <Positioned left={drawn.length * CIRCLE_STEP} top={0} width={CIRCLE_SIZE} height={CIRCLE_SIZE}>
            <Box {...CIRCLE} color={Palette.background}>
              <PartnerText text={`${rest}`} color={PARTNER_ORANGE} font={TextFont.AvenirNextDemiBold} />
            </Box>
          </Positioned>
        )}
      </Stack>
    </SizedBox>
  );
}
