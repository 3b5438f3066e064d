/** Is notified of unusable replies from the speech engine. */
export class VoiceTestManagerService {
  static readonly shared = new VoiceTestManagerService();

  trackError?: (error?: string, content?: string) => void;
}
