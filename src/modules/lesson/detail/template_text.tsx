/** A lesson's recommendation text, whose placeholders the server fills with values. */
import { TextFont } from '@/constants/fonts';
import { Palette } from '@/constants/palette';
import { regular } from '@/infra/widget/text/text_styles';
import { VTTextStyle } from '@/infra/widget/vt_text_style';
import { RichText, TextSpan } from '@/toolkit';
import { type TemplateTextModel, templateRuns } from './lesson_detail_model';

const plain = regular(12, Palette.white);
const highlight = new VTTextStyle({
  fontSize: 12,
  font: TextFont.AvenirNextDemiBold,
  color: Palette.green,
  shadows: [{ color: 0x1a081125, y: 1, blur: 4 }],
});

export function TemplateText({ data }: { data: TemplateTextModel }) {
  const children = templateRuns(data).map((text, i) => new TextSpan({ text, style: i % 2 ? highlight : plain }));
  return <RichText textAlign="justify" text={new TextSpan({ children })} />;
}
