/** The account SDK's numeric codes. */

/** Why the app logs out. */
export enum LogoutScene {
  normal = 0,
  sessionExpired = 2,
}

/** What an SMS code is for. */
export enum AccountSMSCodeType {
  ForgetPassword = 4,
  BindPhone = 8,
  ModifyPassword = 13,
  ChangePhone = 20,
  /** Also for the number that a new WeChat or Apple user binds. */
  QuickLogin = 24,
  /** For a number that another account holds. */
  PhoneBindConflict = 26,
}

export enum GenderType {
  unknown,
  male,
  female,
}
