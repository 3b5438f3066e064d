/** The sample accounts, and the settings that choose the login pages. */
import type { Control, ControlGroup } from '../../host/controls';
import type { StandIn } from '../../host/switches';
import { SAMPLE_ACCOUNTS } from '../../sample_accounts';
import { steerServer } from '../../server/control';

export function controls(standIn: StandIn): ControlGroup {
  const experiment = (label: string, sheet: boolean): Control => ({
    kind: 'button',
    label,
    press: async () => {
      await steerServer({ login: { sheet } });
      standIn.restart();
    },
  });
  const cancelling = (label: string, forbidsCancelling: boolean): Control => ({
    kind: 'button',
    label,
    press: () => steerServer({ login: { forbidsCancelling } }),
  });
  /** A remote flag that is on unless it is set to 0. */
  const flag = (label: string, key: string, field: string): Control => {
    const group = () => standIn.settings[key] as Record<string, unknown> | undefined;
    return {
      kind: 'toggle',
      label,
      isOn: () => (group()?.[field] ?? 1) === 1,
      set: (on) => {
        standIn.settings = { ...standIn.settings, [key]: { ...group(), [field]: Number(on) } };
      },
    };
  };
  return {
    title: 'Login',
    controls: [
      ...SAMPLE_ACCOUNTS.map(
        ({ mobile, name, purpose }): Control => ({ kind: 'note', label: `${mobile} ${name}: ${purpose}` }),
      ),
      { kind: 'note', label: 'Any other number registers a new user. Apple sign-in needs the system "ios".' },
      { kind: 'button', label: 'Log out', press: () => standIn.expireSession() },
      experiment('A: full pages (restarts)', false),
      experiment('B: sheet (restarts)', true),
      flag('One-tap login offered', 'quick_login', 'quick_login'),
      flag('Agreement ticked in the sheet', 'feature_gating', 'auto_agree_user_protocol'),
      cancelling('No account can be cancelled', true),
      cancelling('Cancelling as usual', false),
    ],
  };
}
