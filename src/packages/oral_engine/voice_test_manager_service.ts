/** Hears of replies of the speech engine that the app can't use. */
export class VoiceTestManagerService {
  static readonly shared = new VoiceTestManagerService();

  trackError?: (error?: string, content?: string) => void;
}
