/*
 * Drives the picker sheet and the full-screen preview inside the app, with a fake host answering
 * the platform calls. Each test sets its host answers before it opens anything, then acts by taps
 * and waits, and checks what the user sees or what reached the callback or host.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { PlatformError } from '@/platform';
import { type FakeHost, fakeHost } from '@/platform/testing';
import { GestureDetector } from '@/toolkit';
import { Finger, holdTime, tap, wait } from '@/toolkit/testing';
import { showInApp } from '../../testing_app';
import { showKXModalBottomSheet } from '../dialog/modal_bottom_sheet';
import { ImagePickerWidget } from './image_picker_widget';
import { WebImagePreview } from './web_image_preview';

holdTime();

const MIDDLE = { x: innerWidth / 2, y: innerHeight / 2 };
let host: FakeHost;

beforeEach(() => {
  // The permission dialog opens only on iOS, so the refusal cases depend on this platform.
  host = fakeHost({ tallyo: { onEventV3: () => null } }, { platform: 'ios' });
});

describe('the picker sheet', () => {
  // Returns a function so that the rejection is created only when the host is asked.
  const refused = (code: string) => () => Promise.reject(new PlatformError(code, 'refused'));

  // Columns are the tapped row, the host's answer, the images received and the text left on
  // screen. Upper-case "GIF" is accepted because the check is case-sensitive, and a cancelled
  // camera reports null where a cancelled album reports nothing.
  it.each([
    ['从相册选择', () => ({ path: '/a.GIF' }), [{ path: '/a.GIF' }], /^$/],
    ['从相册选择', () => ({ path: '/a.gif' }), [], /^不支持的图片格式$/],
    ['从相册选择', () => null, [], /^$/],
    ['从相册选择', refused('photo_access_denied'), [], /允许访问您的照片/],
    ['拍摄', () => null, [null], /^$/],
    ['拍摄', refused('camera_access_denied'), [], /允许访问您的相机/],
    ['拍摄', refused('busy'), [], /^$/],
  ])('%s, case %#', async (row, pickImage, images, message) => {
    host.answer({ platform: { pickImage } });
    const app = await showInApp();
    const received: unknown[] = [];
    void showKXModalBottomSheet(app.context, () => <ImagePickerWidget onImage={(image) => received.push(image)} />);
    await wait(300);
    await app.tapText(row);
    await wait(300);
    expect(received).toEqual(images);
    expect(app.text()).toMatch(message);
  });
});

describe('the preview', () => {
  async function openPhoto(url: string) {
    const data = new TextEncoder().encode('<svg xmlns="http://www.w3.org/2000/svg" width="300" height="200"/>');
    host.answer({ vl_image: { fetchImage: () => ({ data }) } });
    const app = await showInApp();
    void WebImagePreview.preview(app.context, url);
    // The label belongs to the full-screen viewer, so the invisible loading page can't satisfy
    // this.
    await vi.waitFor(() => expect(app.element.querySelector('[aria-label="关闭图片"] img')).not.toBeNull());
    // Lets the page transition finish before anything is measured or tapped.
    await wait(400);
    return { ...app, photoWidth: () => app.element.querySelector('img')?.getBoundingClientRect().width };
  }

  it('zooms on a double tap and closes on a single one', async () => {
    const { photoWidth } = await openPhoto('zoom.png');
    // The 300 wide picture is enlarged to the screen's width.
    expect(photoWidth()).toBe(innerWidth);
    await tap(MIDDLE);
    await tap(MIDDLE);
    await wait(600);
    await vi.waitFor(() => expect(photoWidth()).toBeCloseTo(innerWidth * 2.5));
    // A lone tap closes the page after the double-tap time, even while zoomed; then there is no
    // image left to measure.
    await tap(MIDDLE);
    await wait(700);
    expect(photoWidth()).toBeUndefined();
  });

  // Only an answer of exactly true counts as saved; null and a rejection both show the failure
  // toast.
  it.each([
    [() => true, '保存成功'],
    [() => null, '保存失败'],
    [() => Promise.reject(new Error('disk full')), '保存失败'],
  ])('saves the picture after a long press, case %#', async (save, message) => {
    host.answer({ common: { save_photo_gallery: save } });
    const app = await openPhoto('save.png');
    const finger = new Finger().down(MIDDLE);
    await wait(1000);
    finger.up();
    await wait(400);
    await app.tapText('保存');
    await wait(400);
    // The toast is the only text, so the action sheet is gone, while the photo is still open at
    // its fitted width: the long press didn't count as a tap.
    expect([app.text(), app.photoWidth()]).toEqual([message, innerWidth]);
    expect(host.argsOf('common', 'save_photo_gallery')).toEqual([{ image_url: 'save.png' }]);
  });

  it.each(['the back key', 'a timeout', 'a failure'])('frees the page after %s while loading', async (end) => {
    // A fetch that never settles leaves only the back key or the time limit to end loading.
    host.answer({ vl_image: { fetchImage: () => new Promise(() => {}) } });
    if (end === 'a failure') {
      const failure = () => Promise.reject(new PlatformError('failed'));
      host.answer({ vl_image: { fetchImage: failure }, platform: { getConnection: failure } });
    }
    const onTap = vi.fn();
    const app = await showInApp(<GestureDetector onTap={onTap} />);
    void WebImagePreview.preview(app.context, `${end}.png`);
    await wait(400);
    if (end === 'the back key') app.navigator.pop();
    else await wait(6000);
    await wait(600);
    // The tap reaches the page below only if the invisible loading page has really closed.
    await tap(MIDDLE);
    expect(onTap).toHaveBeenCalledOnce();
  });
});
