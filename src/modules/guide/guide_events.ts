/** The analytics events of the onboarding pages. */
import { TallyoUtil } from '@/infra/util/log/tallyo_util';

type Target = 'card' | 'option' | 'button' | 'popup';

export function logEnterPage(content: string): void {
  void TallyoUtil.onEventV3('enter_page', { content });
}

export function logShow(target_type: Target, content: string, position: string): void {
  void TallyoUtil.onEventV3('show', { target_type, content, position });
}

export function logClick(target_type: Target, content: string, position: string): void {
  void TallyoUtil.onEventV3('click', { target_type, content, position });
}
