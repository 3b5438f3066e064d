/** The card that shows one account of a conflict and what it owns. */
import { Palette } from '@/constants/palette';
import { DateUtils } from '@/infra/util/date_utils';
import { UserLevelUtil } from '@/infra/util/user_level_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ConflictAccountInfo } from '@/protocol/common';
import {
  Box,
  ClipOval,
  Column,
  Expanded,
  Flexible,
  Hairline,
  Padding,
  Picture,
  Positioned,
  Row,
  SizedBox,
  Spacer,
  Stack,
  Text,
} from '@/toolkit';
import { type AcccountConflictModel, phoneFormat } from './conflict_model';

const RADIUS = 16;
/**
 * Stands in the details for a value that is zero or an empty list.
 */
const NONE = '无';

/**
 * The conflict page passes both callbacks and leaves out `readyCancel`. The notice page does the
 * opposite, so its card has nothing to react with.
 */
interface AccountCardProps {
  model: AcccountConflictModel;
  /** Shows the account as the one about to be cancelled, without controls. */
  readyCancel?: boolean;
  select?(): void;
  switchLogin?(): void;
}

/**
 * Stacks a half-transparent white layer with a stamp over the card once the account is cancelled.
 * The card below keeps its content, so the user still sees which account it was.
 */
export function AccountCard(props: AccountCardProps) {
  const { model, select } = props;
  // A tap counts only where it would change something. A card that is already selected gets no
  // handler, so a second tap does not clear the choice, and neither does a cancelled account or
  // one that may not be cancelled become selectable.
  const canSelect = model.canCancel && !model.canceled && !model.selected;
  return (
    <VTGestureDetector onTap={canSelect ? select : undefined}>
      <Stack>
        <Box
          color={Palette.white}
          radius={RADIUS}
          shadow={{ color: 0x1a1f2229, y: 2, blur: 16 }}
          padding={{ left: 16, right: 16, bottom: 16 }}
        >
          <Column mainSize="min" cross="stretch">
            <Header {...props} />
            <Hairline color={Palette.divider} />
            <Identity {...props} />
            <Details data={model.data} />
          </Column>
        </Box>
        {model.canceled && (
          <Positioned left={0} top={0} right={0} bottom={0}>
            <Box color={0x80ffffff} radius={RADIUS} padding={8} alignment="topRight">
              <Picture src="assets/images/login/account_conflict_canceled.png" width={54} height={54} label="已注销" />
            </Box>
          </Positioned>
        )}
      </Stack>
    </VTGestureDetector>
  );
}

/**
 * Also used as the tick of the agreement in the confirmation dialog. The label carries the state
 * for screen readers, as the picture alone would not.
 */
export function ChoiceMark({ selected }: { selected: boolean }) {
  const src = selected
    ? 'assets/images/login/account_conflict_selected.png'
    : 'assets/images/login/account_conflict_unselected.png';
  return <Picture src={src} width={16} height={16} label={selected ? '已选中' : '未选中'} />;
}

/**
 * On the notice page the title names the coming cancellation instead of the role, and both the
 * choice mark and the switch link are left out.
 */
function Header({ model, readyCancel, switchLogin }: AccountCardProps) {
  const role = model.current ? '当前帐号' : '冲突账号';
  return (
    <SizedBox height={46}>
      <Row gap={8}>
        {model.canCancel && !readyCancel && <ChoiceMark selected={model.selected} />}
        <Text style={medium(14)}>{readyCancel ? '注销以下帐号' : role}</Text>
        <Spacer />
        {!readyCancel && !model.current && !model.canceled && (
          <VTGestureDetector behavior="opaque" onTap={switchLogin}>
            <Padding padding={{ top: 12, bottom: 12 }}>
              <Row mainSize="min" gap={4}>
                <Picture src="assets/images/login/account_conflict_switch.png" width={16} height={16} />
                <Text style={regular(12, Palette.textSecondary)}>切换该账号</Text>
              </Row>
            </Padding>
          </VTGestureDetector>
        )}
      </Row>
    </SizedBox>
  );
}

/**
 * Names the current account by its nickname and the other one by its formatted phone number, which
 * is what the user typed to get here. The reason why an account cannot be cancelled appears only
 * if the server gave one.
 */
function Identity({ model: { data, current, canCancel }, readyCancel }: AccountCardProps) {
  // May be missing, in which case no badge is drawn.
  const badge = UserLevelUtil.userImageData(data.level, data.milestone);
  // The value is in seconds while `Date` takes milliseconds: 1700000000 becomes 1700000000000. An
  // empty or missing value leaves the date blank instead of showing a day in 1970.
  const lastLogin = data.lastLoginTimeSecUtc
    ? DateUtils.apiDayFormat(new Date(Number(data.lastLoginTimeSecUtc) * 1000))
    : '';
  return (
    <Padding padding={{ top: 12, bottom: 12 }}>
      <Row cross="start" gap={12}>
        <ClipOval>
          <VTImage url={data.avatarUri} width={40} height={40} />
        </ClipOval>
        <Expanded>
          <Column mainSize="min" cross="start">
            <Row gap={4}>
              <Flexible>
                <Text style={medium(14)} maxLines={1} overflow="ellipsis">
                  {current ? data.nickName : phoneFormat(data.bindingMobile)}
                </Text>
              </Flexible>
              {data.isVip && <Picture src="assets/images/user/user_vip_tag.png" width={45} height={20} />}
              {badge && <Picture src={badge.url} width={badge.width} height={badge.height} />}
            </Row>
            <Text style={regular(12, Palette.textHint)}>{`上次登录时间 ${lastLogin}`}</Text>
            {!canCancel && !readyCancel && data.forbiddenCancelReason && (
              <Text style={regular(12, Palette.redStrong)}>{data.forbiddenCancelReason}</Text>
            )}
          </Column>
        </Expanded>
      </Row>
    </Padding>
  );
}

/**
 * Study time is turned into hours with one decimal: 5400 seconds give 5400 / 3600 = 1.5小时, and 0
 * gives 无. Orders are joined by line breaks, so each starts on its own line.
 */
function Details({ data }: { data: ConflictAccountInfo }) {
  const { totalStudyTimeSec: seconds, remainingCouponCount: coupons, historyOrders: orders } = data;
  const style = regular(12, Palette.textSecondary);
  // The fixed label width lines up the values of the rows, and a long value wraps within its own
  // column.
  const row = (label: string, value: string) => (
    <Row cross="start">
      <SizedBox width={70}>
        <Text style={style}>{label}</Text>
      </SizedBox>
      <Expanded>
        <Text style={style}>{value}</Text>
      </Expanded>
    </Row>
  );
  return (
    <Box color={Palette.background} radius={8} padding={12}>
      <Column mainSize="min" cross="stretch" gap={4}>
        {row('学习时长', seconds > 0 ? `${(seconds / 3600).toFixed(1)}小时` : NONE)}
        {row('优惠券', coupons > 0 ? `${coupons}张` : NONE)}
        {row('历史订单', orders.length > 0 ? orders.join('\n') : NONE)}
      </Column>
    </Box>
  );
}
