/** The head and the bottom bar of the conflict page, before and after a cancellation. */
import { Palette } from '@/constants/palette';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import type { ConflictAccountInfo } from '@/protocol/common';
import { Column, Expanded, RichText, Row, Text, TextSpan, TextStyle } from '@/toolkit';
import { type AcccountConflictModel, phoneFormat } from './conflict_model';

const BIND_OTHER = '换个手机号绑定';

const green = (text: string) => new TextSpan({ text, style: new TextStyle({ color: Palette.green }) });
const roleOf = (current: boolean) => (current ? '当前账号' : '冲突账号');

/**
 * With `canceledModel` the head reports the result and takes the number from that model; without
 * it, the head explains the conflict over `phone`.
 */
export function ConflictHead({ phone, canceledModel }: { phone: string; canceledModel?: AcccountConflictModel }) {
  if (canceledModel) {
    // The two roles are complements, so one model is enough to name both accounts: if the
    // cancelled one is current, the kept one is 「冲突账号」.
    const [gone, kept] = [roleOf(canceledModel.current), roleOf(!canceledModel.current)];
    const number = green(phoneFormat(canceledModel.data.bindingMobile));
    const children = [`「${gone}」已被注销，手机号`, number, `已从「${gone}」释放，并绑定在「${kept}」上。`];
    return <RichText text={new TextSpan({ style: medium(15), children })} />;
  }
  const children = [
    '手机号',
    green(phoneFormat(phone)),
    '已注册晴砚英语启航版账号\n',
    '无法直接绑定在',
    green('「当前账号」'),
    '上',
  ];
  return (
    <Column mainSize="min" cross="stretch" gap={8}>
      <RichText text={new TextSpan({ style: medium(15), children })} />
      <Text style={regular(12, Palette.textHint)}>
        {
          '如需绑定，我们将对2个账号进行合并处理\n请选择一个账号进行注销，我们会将账号内的剩余会员时长累计到您的保留账号上，学习记录等个人数据以保留账号为准，请谨慎选择'
        }
      </Text>
    </Column>
  );
}

/**
 * `hasCancelEnable` is about both accounts together: it is false only if neither can be cancelled.
 * `hasSelected` is about the user's choice.
 */
interface ChoosingBarProps {
  hasCancelEnable: boolean;
  hasSelected: boolean;
  back(): void;
  cancel(): void;
}

export function ChoosingBar({ hasCancelEnable, hasSelected, back, cancel }: ChoosingBarProps) {
  // With nothing to choose, going back is the only way on, so the cancel button is left out rather
  // than disabled.
  if (!hasCancelEnable) {
    return (
      <Column mainSize="min" gap={12}>
        <Text style={regular(12, Palette.textHint)}>「当前帐号」与「冲突账号」均无法注销</Text>
        <VTButton.green text={BIND_OTHER} onTap={back} />
      </Column>
    );
  }
  // The disabled button can't explain itself, so the detector around it answers the tap. Its
  // handler is dropped once an account is selected, which leaves the tap to the button's `cancel`.
  const askToSelect = () => void ToastUtil.showShortToast('请选择要注销的账号');
  return (
    <Row gap={12}>
      <Expanded>
        <VTButton.greenBorder text={BIND_OTHER} onTap={back} />
      </Expanded>
      <Expanded>
        <VTGestureDetector onTap={hasSelected ? undefined : askToSelect}>
          <VTButton.green text="注销选中账号" enable={hasSelected} onTap={cancel} />
        </VTGestureDetector>
      </Expanded>
    </Row>
  );
}

export function CanceledBar({ model, finish }: { model: AcccountConflictModel; finish(): void }) {
  // The cancelled account's credential now opens the kept account. If the current account had the
  // WeChat name 小鱼, the line reads 你可以使用微信号 小鱼 登录冲突账号了.
  const children = ['你可以使用', ...credentialOf(model.data), ` 登录${roleOf(!model.current)}了`];
  return (
    <Column mainSize="min" gap={12}>
      <RichText text={new TextSpan({ style: regular(12, Palette.textSecondary), children })} textAlign="center" />
      <VTButton.green text="完成" onTap={finish} />
    </Column>
  );
}

/**
 * Names a single credential, in the order phone, WeChat, Apple ID. An empty string counts as
 * missing, and with none of them the sentence gets no extra parts.
 */
function credentialOf({ bindingMobile, wechatName, appleId }: ConflictAccountInfo): (string | TextSpan)[] {
  if (bindingMobile) return ['手机号 ', green(phoneFormat(bindingMobile))];
  if (wechatName) return ['微信号 ', green(wechatName)];
  return appleId ? ['AppleID ', green(appleId)] : [];
}
