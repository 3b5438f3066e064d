// Runs in the page before the app starts. The host hands it each message whose channel begins with CHANNEL, as an
// object or as JSON:
//   hostPlayer(message)              the app's calls and its `listen`s
//   hostPlayer(message, id, url)     for `create`: the new player's id, and where the clip is
const CHANNEL = 'plugins.vantoria.io/videoPlayer';
const players = new Map();
const toApp = (message) => nativeHostMessage(JSON.stringify(message));

class Player {
  looping = false;
  plays = false; // from play() to pause() or the clip's end
  startAt = 0; // where a clip that is still loading will start, in seconds
  hangs = false;
  held = []; // events for which the app has not subscribed yet

  constructor(id, url) {
    this.channel = `${CHANNEL}/videoEvents${id}`;
    const video = Object.assign(document.createElement('video'), { src: url, playsInline: true, preload: 'auto' });
    video.style.cssText = 'width: 100%; height: 100%';
    hostTextures.attach(id, video);
    this.video = video;
    const tell = (event, more) => this.send({ type: 'event', channel: this.channel, value: { event, ...more } });
    const on = (name, listener) => video.addEventListener(name, listener);
    on('loadedmetadata', () => {
      if (this.startAt) video.currentTime = this.startAt;
      tell('initialized', { duration: video.duration * 1000, width: video.videoWidth, height: video.videoHeight });
    });
    on('playing', () => tell('playbackState', { state: 'playing', timestamp: Date.now() }));
    on('pause', () => (this.plays && video.ended) || tell('playbackState', { state: 'paused' }));
    on('waiting', () => tell('bufferingStart'));
    on('canplay', () => tell('bufferingEnd'));
    on('ended', () => {
      if (!this.plays) return; // paused at the last moment
      this.plays = false;
      tell('completed', { isLoop: this.looping });
      if (this.looping) this.play();
      else tell('playbackState', { state: 'stopped' });
    });
    on('error', () => {
      const { message } = video.error;
      this.send({ type: 'event_error', channel: this.channel, code: '-1', message, details: null });
    });
  }

  send(message) {
    if (this.held) this.held.push(message);
    else toApp(message);
  }

  listen() {
    const held = this.held ?? [];
    this.held = null;
    held.forEach(toApp);
  }

  get seconds() {
    return this.video.readyState ? this.video.currentTime : this.startAt;
  }

  play() {
    const { video } = this;
    this.plays = true;
    if (video.error || this.hangs) {
      this.startAt = this.seconds; // load() goes back to the start
      this.hangs = false;
      video.load();
    }
    video.play().catch(() => {}); // a failure is reported by the element's `error` event
    return Date.now();
  }

  pause() {
    const { video } = this;
    this.plays = false;
    // The app pauses a clip that has buffered for 20 s. Its connection may hang, so the next play() makes a new one.
    if (!video.paused) this.hangs = video.readyState < HTMLMediaElement.HAVE_FUTURE_DATA;
    video.pause();
  }

  position() {
    return Math.round(this.seconds * 1000);
  }

  seekTo({ location }) {
    const { video } = this;
    // From its very end a clip would start over, not complete.
    if (video.readyState) video.currentTime = Math.min(location / 1000, video.duration - 0.05);
    else this.startAt = location / 1000;
    return true;
  }

  setSpeed({ speed }) {
    // load() restores the default.
    this.video.defaultPlaybackRate = this.video.playbackRate = Number(speed.$real ?? speed);
  }

  setLooping({ looping }) {
    this.looping = looping;
  }

  setMute({ mute }) {
    this.video.muted = mute;
  }

  dispose({ textureId }) {
    this.held = []; // nothing more is sent
    this.video.removeAttribute('src');
    this.video.load();
    hostTextures.detach(textureId);
    players.delete(textureId);
  }
}

globalThis.hostPlayer = (message, newId, url) => {
  const { type, id, channel, method, args } = typeof message === 'string' ? JSON.parse(message) : message;
  if (type === 'listen') return players.get(Number(channel.split('videoEvents')[1]))?.listen();
  if (type !== 'call') return;
  let value = null;
  if (method === 'create') {
    players.set(newId, new Player(newId, url));
    value = { textureId: newId };
  } else {
    value = players.get(args?.textureId)?.[method]?.(args) ?? null;
  }
  toApp({ type: 'reply', id, value });
};
