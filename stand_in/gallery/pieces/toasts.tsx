/*
 * Builds a gallery piece for each kind of toast: a small button that shows the toast when tapped.
 * The table pairs a label with a function, and the export turns every pair into a component under
 * the same label, so a new entry needs no other change.
 */
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { VTButton } from '@/infra/widget/vt_button';
import type { Pieces } from '../main';

/**
 * The timer plays the part of real work and settles after three seconds.
 */
const loading = (message: string) =>
  void ToastUtil.duringLoading(() => new Promise((done) => setTimeout(done, 3000)), message);

const toasts: Record<string, () => void> = {
  showShortToast: () => ToastUtil.showShortToast('提交成功'),
  'three lines': () => ToastUtil.showShortToast('网络不给力，请检查你的网络设置。'.repeat(5)),
  'with an icon': () => ToastUtil.showShortToast('已收藏', { icon: 'assets/images/icon_check.png' }),
  showLongToast: () => ToastUtil.showLongToast('验证码已发送，请注意查收'),
  'at the bottom': () => ToastUtil.showShortToast('分享成功', { position: { align: 'bottomCenter', offset: -30 } }),
  showLoadingToast: () => loading(''),
  'showLoadingToast with a message': () => loading('加载中'),
};

export const pieces: Pieces = Object.fromEntries(
  Object.entries(toasts).map(([name, show]) => [
    name,
    () => <VTButton.greenBorder width={200} height={36} text="Show" onTap={show} />,
  ]),
);
