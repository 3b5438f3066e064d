import { Palette } from '@/constants/palette';
import { SpKeys } from '@/constants/sp_keys';
import { SpUtil } from '@/infra/util/sp_util';
import { VTImage } from '@/infra/widget/image/vt_image';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { unwatched } from '@/platform';
import { Column, SizedBox, Text } from '@/toolkit';
import { ExamColors } from '../exam_look';

export const LISTEN_INTRO_MS = 1500;

/** A copy of the preference, which a question has to know at once. Only a placement test reads it anew. */
let showListenIntro = false;

export async function isListenTestIntro(): Promise<boolean> {
  showListenIntro = (await SpUtil.getInstance()).getBool(SpKeys.listenTestIntro, true);
  return showListenIntro;
}

/** Returns whether the intro is due, and if so records it as shown. */
export function takeListenIntro(): boolean {
  if (!showListenIntro) return false;
  showListenIntro = false;
  void unwatched(SpUtil.getInstance().then((preferences) => preferences.putBool(SpKeys.listenTestIntro, false)));
  return true;
}

/** Shown once, in place of the first listening question. */
export function ListenIntro() {
  return (
    <Column main="center">
      <VTImage.asset url="assets/images/exam/listen_guide.png" width={220} height={180} />
      <SizedBox height={24} />
      <Text style={semibold(22, Palette.mint)}>听力题即将开始</Text>
      <SizedBox height={12} />
      <Text style={regular(14, ExamColors.grey)} textAlign="center">
        {'请调试设备至合适音量，每段音频最多播\n放两次哦！'}
      </Text>
      <SizedBox height={88} />
    </Column>
  );
}
