import type { RouteTable } from '@/infra/router/route_table';
import { lazyPage } from '@/toolkit';

const MineCouponListPage = lazyPage(async () => (await import('./coupon/coupon_list_page')).MineCouponListPage);
const PayRecordListPage = lazyPage(async () => (await import('./pay_record/pay_record_page')).PayRecordListPage);
const FeedBackPage = lazyPage(async () => (await import('./feedback/feedback_page')).FeedBackPage);
const StudyPartnerPage = lazyPage(async () => (await import('./study_partner/study_partner_page')).StudyPartnerPage);

export const routes: RouteTable = {
  '//mine_coupon': () => <MineCouponListPage />,
  '//member_purchase_record': () => <PayRecordListPage />,
  '//feed_back': () => <FeedBackPage />,
  '//study_partner': () => <StudyPartnerPage />,
};
