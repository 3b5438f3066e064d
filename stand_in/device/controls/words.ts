/** What a tester can change about the words book of the user who is using the app. */
import type { ControlGroup } from '../../host/controls';
import { steerServer } from '../../server/control';

export const controls = (): ControlGroup => ({
  title: 'Words book',
  controls: [
    { kind: 'button', label: 'Fill it with 5,000 words', press: () => steerServer({ words: { fill: 5000 } }) },
    { kind: 'button', label: 'Empty it', press: () => steerServer({ words: { fill: 0 } }) },
  ],
});
