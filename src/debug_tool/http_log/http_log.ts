import { ProjectModePlugin } from '@/infra/plugin/project_mode_plugin';
import { debugPrint } from '@/platform';
import { Message } from '@/protocol/message';
import { HttpDB } from './http_db';

export const HttpLog = {
  /** Stores one exchange in project mode. Never rejects: after a failure the row is missing. */
  async log(uri: URL, message: unknown): Promise<void> {
    try {
      if (!(await ProjectModePlugin.isProjectMode())) return;
      if (!(message instanceof Message)) throw new TypeError(`The response of ${uri.pathname} is not a message`);
      await HttpDB.shared.insert(uri.href, message.toString(), message.toTagJson());
    } catch (error) {
      debugPrint(error);
    }
  },
};
