// `npm run install:engines`: what `npm test` does by itself, for running the e2e project directly.
import { installEngines } from './engines.mjs';
import { say } from './set_up.mjs';

for (const message of await installEngines()) say(message);
