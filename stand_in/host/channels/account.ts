/**
 * The account service. It persists accounts across reloads, checks codes and passwords, and emits an event for every
 * login change.
 */
import { stringifyExactJson } from '@/packages/vt_value';
import { PlatformError } from '@/platform';
import type { ChannelMethods, World } from '../world';
import { type Account, type Accounts, type Connection, plainPhone } from './accounts';

export const ACCOUNT_METHODS = 'plugins.vantoria.io/account_method';
const ACCOUNT_EVENTS = 'plugins.vantoria.io/account_event';

/**
 * Code and message by error. `fail` throws the pair, while `bindPhone` and `loginWithPhone` return
 * the wrong-code entry as the number 1202 in their result.
 */
const ERRORS = {
  wrongLogin: ['1033', '账号或密码错误'],
  wrongCode: ['1202', '验证码错误'],
  wrongPhone: ['1003', '手机号格式错误'],
  phoneTaken: ['1057', '手机号已被注册'],
  captcha: ['1101', '请输入图片验证码'],
  noCarrier: ['no_carrier', '无法获取本机号码'],
  oneTapFailed: ['one_key_failed', '运营商认证失败'],
  offline: ['-1009', '网络未连接，请检查网络设置'],
  sessionExpired: ['session_expired', '登录已过期'],
} as const;

const TEXT_MESSAGE_MS = 8000;

/** The methods that work without a network. */
const LOCAL_METHODS = new Set(['getLoginStatus', 'getUserProfile', 'logout', 'isWXAppInstalled', 'supportAppleLogin']);

/**
 * Returned as `errorCode` in a result instead of being thrown, unlike the entries that go through
 * `fail`.
 */
const PHONE_TAKEN = 1041;
const IDENTITY_TAKEN = 1030;

/** SMS code types that are only sent to numbers without an account. */
const BIND_PHONE = 8;
const CHANGE_PHONE = 20;

/** The app's codes for the reason of a login change. */
const REASON = { password: 2, smsCode: 3, email: 4, platform: 7, logout: 8, expired: 9 };

type Identity = Connection['platform'];

/** The one WeChat and the one Apple account of this device. */
const IDENTITIES: Record<Identity, Connection> = {
  weixin: { platform: 'weixin', platformScreenName: '微信小鱼', profileImageURL: '' },
  apple: { platform: 'apple', platformScreenName: 'Xiaoyu', profileImageURL: '' },
};

/**
 * The return type `never` lets callers use this as an expression: after `accounts.current ??
 * fail('sessionExpired')` the compiler knows that there is an account.
 */
function fail(error: keyof typeof ERRORS, details?: unknown): never {
  const [code, message] = ERRORS[error];
  throw new PlatformError(code, message, details);
}

/**
 * The method table serves the app. `expire` and `logIn` are for the host: they skip the wrapper at
 * the end of this function, so they act at once and work with the network switched off.
 */
export function accountChannel(
  world: World,
  accounts: Accounts,
): { methods: ChannelMethods; expire(): void; logIn(): void } {
  const { switches } = world;
  /** The last conflict. Its ticket authorises cancelling one of its two accounts, once. */
  let conflict: { ticket: string; current: Account; owner: Account } | undefined;
  // Counts attempts only while the switch is 'fails_once', because the `&&` in `oneKeyLogin` stops
  // before the increment otherwise.
  let oneTapAttempts = 0;

  // The login state as the app sees it. Password and email are taken out, and the name is sent
  // twice, as `name` and as `screenName`.
  const record = () => {
    const account = accounts.current;
    if (!account) return { status: false };
    const { password: _, email: __, ...values } = account;
    return { ...values, status: true, countryCode: '86', screenName: account.name };
  };
  // Reads the state at the moment of the call, so callers change the account first and tell
  // afterwards.
  const tell = (statusReason: number) =>
    world.app.emit(ACCOUNT_EVENTS, { ...record(), type: 1, statusReason, statusPlatform: '' });
  // Assigning `current` also saves. The event goes out before the method's own result is returned.
  const logIn = (account: Account, reason: number) => {
    accounts.current = account;
    tell(reason);
    return { ...record(), success: true };
  };
  // Uses the number from the switches. A number without an account gets a new one, so this does
  // not fail for an unknown number.
  const logInOwnNumber = () =>
    logIn(accounts.ofPhone(switches.phone) ?? accounts.add({ mobile: switches.phone }), REASON.platform);
  const logOut = (reason: number) => {
    accounts.current = undefined;
    tell(reason);
    return { ...record(), success: true };
  };
  // Throws on a mismatch. Methods that have to return an error code compare the code themselves.
  const checkCode = (code: string) => {
    if (code !== switches.smsCode) fail('wrongCode');
  };
  // An unknown account and a wrong password end in the same error, so the app cannot tell them
  // apart.
  const logInWithPassword = (account: Account | undefined, password: string, reason: number) =>
    account && account.password === password ? logIn(account, reason) : fail('wrongLogin');

  /** Android passes the service's JSON through as a string. */
  const json = (value: unknown) => (switches.platform === 'android' ? stringifyExactJson(value) : value);

  // With a phone number this sets the password of that number's account, even when nobody is
  // logged in; without one it takes the current account. A wrong code throws, but a missing
  // account is a result with `success: false`. The login state stays as it is, so no event is
  // sent.
  const setPassword = ({ phone, SMSCode, password }: Record<string, string>) => {
    checkCode(SMSCode);
    const account = phone ? accounts.ofPhone(phone) : accounts.current;
    if (!account) return { success: false };
    account.password = password;
    accounts.save();
    return { success: true };
  };

  // Serves both the first binding and a change of number. The number must be free among all
  // accounts, including the current one: entering one's own number again gives 1041.
  const bindPhone = ({ phone, SMSCode }: Record<string, string>) => {
    const account = accounts.current;
    if (!account || SMSCode !== switches.smsCode) return { success: false, errorCode: Number(ERRORS.wrongCode[0]) };
    if (accounts.ofPhone(phone)) return { success: false, errorCode: PHONE_TAKEN };
    account.mobile = plainPhone(phone);
    accounts.save();
    tell(REASON.smsCode);
    return { success: true };
  };

  /** The methods shared by WeChat and Apple sign-in. */
  const identityMethods = (identity: Identity) => {
    // A function, because binding, unbinding and cancelling change the owner between calls.
    const owner = () => accounts.find((account) => account.connects.some(({ platform }) => platform === identity));
    const register = (mobile: string) =>
      logIn(accounts.add({ mobile, connects: [IDENTITIES[identity]] }), REASON.platform);
    return {
      // An account that has the identity is logged in. Otherwise the switch decides: either an
      // account without a phone is registered on the spot, or nobody is logged in and the result
      // carries a `profileKey`.
      loginOnly: () => {
        if (switches.thirdPartySignIn === 'refuses') return { success: false };
        const account = owner();
        if (account) logIn(account, REASON.platform);
        else if (switches.thirdPartySignIn === 'account_without_phone') register('');
        else return { success: true, profileKey: `${identity}-profile` };
        return { success: true };
      },
      // Registers a new account and does not attach the identity to an existing one, so a number
      // in use is refused with 1041.
      loginWithPhone: ({ phone, SMSCode }: Record<string, string>) => {
        if (SMSCode !== switches.smsCode) return { success: false, errorCode: Number(ERRORS.wrongCode[0]) };
        if (accounts.ofPhone(phone)) return { success: false, errorCode: PHONE_TAKEN };
        register(plainPhone(phone));
        return { success: true };
      },
      loginAndRegister: () => {
        register('');
        return { success: true };
      },
      // `owner` searches all accounts, so an identity that the current account already has is
      // refused like one bound elsewhere. Being logged out gives the same code.
      bind: () => {
        const account = accounts.current;
        if (!account || owner()) return { success: false, errorCode: IDENTITY_TAKEN };
        account.connects.push(IDENTITIES[identity]);
        accounts.save();
        tell(REASON.platform);
        return { success: true };
      },
      // Filtering makes this succeed even if the identity was not bound.
      unbind: () => {
        const account = accounts.current;
        if (!account) return { success: false };
        account.connects = account.connects.filter(({ platform }) => platform !== identity);
        accounts.save();
        tell(REASON.platform);
        return { success: true };
      },
    };
  };
  const weChat = identityMethods('weixin');
  const apple = identityMethods('apple');

  const methods: ChannelMethods = {
    getLoginStatus: () => !!accounts.current,
    getUserProfile: record,
    renewAccountSession: () => (accounts.current ? record() : fail('sessionExpired')),
    // An absent or null avatar, birthday or name keeps the old value, while an empty string
    // replaces it. The gender may arrive as text, so "1" is stored as 1. No event is sent.
    updateUserProfile: ({ avatar, birthday, gender, name }) => {
      const account = accounts.current ?? fail('sessionExpired');
      account.avatarURL = avatar ?? account.avatarURL;
      account.birthday = birthday ?? account.birthday;
      account.gender = gender === undefined ? account.gender : Number(gender);
      account.name = name ?? account.name;
      accounts.save();
      return '';
    },

    loginWithPhoneAndPassword: ({ phone, password }) =>
      logInWithPassword(accounts.ofPhone(phone), password, REASON.password),
    loginWithEmailAndPassword: ({ email, password }) =>
      logInWithPassword(
        accounts.find((account) => account.email === email),
        password,
        REASON.email,
      ),
    // Login and registration in one: an unknown number gets an account, stored without calling
    // code or separators so that `ofPhone` finds it next time.
    loginWithPhoneAndSMSCode: ({ phone, SMSCode }) => {
      checkCode(SMSCode);
      return logIn(accounts.ofPhone(phone) ?? accounts.add({ mobile: plainPhone(phone) }), REASON.smsCode);
    },
    // Hides the fourth to seventh digit: 13800001234 becomes 138****1234.
    getCarrierInfo: () => {
      if (switches.carrier === 'none') fail('noCarrier');
      return { carrier: switches.carrier, phoneNumber: switches.phone.replace(/^(\d{3})\d{4}/, '$1****') };
    },
    oneKeyLogin: () => {
      if (switches.carrier === 'none') fail('noCarrier');
      // The counter is compared before it grows: attempt 0 fails, 1 succeeds, 2 fails again. Thus
      // every failure is followed by a success without a reload.
      const isFirstTry = switches.oneTap === 'fails_once' && oneTapAttempts++ % 2 === 0;
      if (switches.oneTap === 'fails' || isFirstTry) fail('oneTapFailed');
      return logInOwnNumber();
    },
    logout: ({ scene }) => logOut(scene === 2 ? REASON.expired : REASON.logout),

    // The checks run in order: number, captcha, number taken. A short or empty number passes if
    // the current account has a phone bound. The captcha error carries the picture in its details,
    // so the app can show it without another call.
    sendSMSCode: async ({ phone, codeType, captcha }) => {
      if (plainPhone(phone).length < 5 && !accounts.current?.mobile) fail('wrongPhone');
      if (switches.captcha && captcha !== switches.captcha) {
        fail('captcha', { domain: 'stand_in', captchaImageData: await captchaImage(switches.captcha), retryTime: 0 });
      }
      if ((codeType === BIND_PHONE || codeType === CHANGE_PHONE) && accounts.ofPhone(phone)) fail('phoneTaken');
      world.overlay.notice(`信息 · 现在\n【晴砚英语】验证码 ${switches.smsCode}，请勿告诉他人。`, TEXT_MESSAGE_MS);
      return { success: true, retryTime: 60 };
    },
    refreshCaptcha: async () => ({ success: true, captchaImageData: await captchaImage(switches.captcha) }),
    changePassword: setPassword,
    resetPassword: setPassword,

    phoneBinding: bindPhone,
    phoneChange: bindPhone,
    // Looks for a conflict between the current account and another one that has the number. Every
    // call with a correct code replaces the stored conflict, so an older ticket stops working, and
    // a number that is free or one's own clears it.
    getUserWorth: ({ phone, SMSCode }) => {
      checkCode(SMSCode);
      const [current, owner] = [accounts.current, accounts.ofPhone(phone)];
      conflict = current && owner && current !== owner ? { ticket: String(Math.random()), current, owner } : undefined;
      const users = conflict && { conflict_user: worthOf(conflict.owner), current_user: worthOf(conflict.current) };
      return json({ data: { ticket: conflict?.ticket, ...users }, message: 'success' });
    },
    // The `uid` names the account to give up; the other one survives. Errors come back as a
    // message and are not thrown.
    quickCancel: ({ uid, ticket }) => {
      if (!conflict || ticket !== conflict.ticket) return json({ message: 'error' });
      const { current, owner } = conflict;
      // The ids are compared as text, since a JavaScript number would round them. The surviving
      // current account takes over the number.
      if (uid === String(owner.userID)) {
        current.mobile = owner.mobile;
        accounts.remove(owner);
      } else if (uid === String(current.userID)) {
        // The surviving account inherits the identities. Logging out comes before the removal, so
        // the registry is not saved with a current id whose account is gone.
        owner.connects.push(...current.connects);
        logOut(REASON.logout);
        accounts.remove(current);
      } else {
        return json({ message: 'error' });
      }
      // Uses up the ticket: a second call with it gets 'error'.
      conflict = undefined;
      return json({ message: 'success' });
    },

    isWXAppInstalled: () => switches.weChatInstalled,
    supportAppleLogin: () => switches.appleLogin,
    wechatLoginOnly: weChat.loginOnly,
    wechatLoginWithPhone: weChat.loginWithPhone,
    wechatLoginAndRegister: weChat.loginAndRegister,
    wechatBinding: weChat.bind,
    wechatUnbinding: weChat.unbind,
    appleLoginOnly: apple.loginOnly,
    appleLoginWithPhone: apple.loginWithPhone,
    appleLoginAndRegister: apple.loginAndRegister,
    appleBinding: apple.bind,
    appleUnbinding: apple.unbind,
  };
  // Replaces every method by an asynchronous one. Errors thrown inside, including those of `fail`,
  // therefore reach the caller as rejected promises.
  for (const [name, method] of Object.entries(methods)) {
    methods[name] = async (args) => {
      // A native SDK answers in a later task. Until then the app has to cope with the old login state.
      await new Promise((resolve) => setTimeout(resolve));
      return switches.network === 'none' && !LOCAL_METHODS.has(name) ? fail('offline') : method(args);
    };
  }
  return { methods, expire: () => void logOut(REASON.expired), logIn: () => void logInOwnNumber() };
}

/** Describes an account for the server. The id is a JSON number beyond 2^53, as with the real service. */
function worthOf({ userID, mobile, name, avatarURL, gender, newUser, connects }: Account) {
  // Gives undefined for an identity that is not bound, which the fields below turn into an empty
  // string.
  const nameOn = (identity: Identity) => connects.find(({ platform }) => platform === identity)?.platformScreenName;
  return {
    app_user_id: userID,
    mobile,
    name,
    avatar_url: avatarURL,
    gender,
    new_user: newUser,
    wechat_name: nameOn('weixin') ?? '',
    apple_id: nameOn('apple') ?? '',
  };
}

/**
 * The text is tilted by at most 0.1 radians either way. Its width is capped at 120, so long text
 * is squeezed and, starting at 20, keeps a margin on the right of the 160 pixels.
 */
async function captchaImage(text: string): Promise<Uint8Array> {
  const canvas = new OffscreenCanvas(160, 60);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#e8efe9';
  context.fillRect(0, 0, 160, 60);
  context.fillStyle = '#35584a';
  context.font = 'italic 34px serif';
  // Each refresh looks different.
  context.rotate((Math.random() - 0.5) / 5);
  context.fillText(text, 20, 42, 120);
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}
