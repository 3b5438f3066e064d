/** The accounts of a fresh device. The host stores them, the server knows what they own, the panel lists them. */
export interface SampleAccount {
  name: string;
  mobile: string;
  email?: string;
  avatar: string;
  /** What a tester can try with it. */
  purpose: string;
  /** Why the server refuses to cancel it. */
  forbiddenCancelReason?: string;
  hasSubscription?: boolean;
}

export const SAMPLE_PASSWORD = 'abc123';

export const SAMPLE_ACCOUNTS: SampleAccount[] = [
  {
    name: '小明',
    mobile: '13800000001',
    email: 'ming@quorvel.example',
    avatar: 'avatar-ming',
    purpose: `the learner; password ${SAMPLE_PASSWORD}`,
  },
  { name: '小红', mobile: '13800000002', avatar: 'avatar-hong', purpose: 'bind this number for a conflict' },
  {
    name: '小刚',
    mobile: '13800000003',
    avatar: 'avatar-gang',
    purpose: "conflicts, and can't be cancelled",
    forbiddenCancelReason: '该账号有进行中的训练营，暂时无法注销',
  },
  {
    name: '小丽',
    mobile: '13800000004',
    avatar: 'avatar-li',
    purpose: 'conflicts, and has a subscription',
    hasSubscription: true,
  },
];
