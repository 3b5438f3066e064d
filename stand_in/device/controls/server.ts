/** What a tester can change about the sample server. */
import type { Control, ControlGroup } from '../../host/controls';
import { type Answering, steerServer } from '../../server/control';

let operation: Answering['operation'] = 'all';

const answering = (label: string, effects: Omit<Answering, 'operation'>): Control => ({
  kind: 'button',
  label,
  press: () => steerServer({ answering: { operation, ...effects } }),
});

export const controls = (): ControlGroup => ({
  title: 'Sample server',
  controls: [
    {
      kind: 'text',
      label: 'Operation, or all',
      text: () => operation,
      set: (name) => {
        operation = name as Answering['operation'];
      },
    },
    answering('Slow (3 s)', { delayMs: 3000 }),
    answering('Refuses', { errNo: 1, errTips: '示例服务器拒绝了请求' }),
    answering('Session expired', { errNo: 10016 }),
    answering('HTTP 500', { status: 500 }),
    answering('As usual', {}),
    { kind: 'button', label: 'Forget everything', press: () => steerServer({ reset: true }) },
  ],
});
