/** The line with which the user accepts the agreements, in the full-page and the sheet style, and its hint. */
import { buildSettings } from '@/constants/build_settings';
import { Palette } from '@/constants/palette';
import { $zh, S } from '@/generated/i18n';
import { RouterUtil } from '@/infra/router/router_util';
import { VTCommonUrl } from '@/infra/util/url/vt_common_url';
import { regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import {
  Box,
  type BuildContext,
  type Color,
  Expanded,
  Flexible,
  IgnorePointer,
  Padding,
  Picture,
  Positioned,
  RichText,
  Row,
  Stack,
  Text,
  TextSpan,
  Transform,
  useBuildContext,
} from '@/toolkit';
import { LINK_BLUE } from './login_look';

/**
 * Colours both the links and the ring of the tick box in the sheet style.
 */
const SHEET_GREEN = 0xff01cb82;

/**
 * Keyed by `carrier.code`. A code that isn't listed gives the link an empty URL instead of an
 * exception.
 */
const CARRIER_TERMS = new Map([
  ['mobile', buildSettings.mobileTermsUrl],
  ['unicom', buildSettings.unicomTermsUrl],
  ['telecom', buildSettings.telecomTermsUrl],
]);

/**
 * The caller owns the state: a tap only calls `onToggle`, and the mark changes when `accepted`
 * comes back changed.
 */
export interface AgreementProps {
  accepted: boolean;
  onToggle(): void;
  /** Adds the carrier's terms for the one-tap login. */
  carrier?: { code: string; name: string };
}

export function AgreementLine({ accepted, onToggle, carrier }: AgreementProps) {
  const context = useBuildContext();
  // Falls back to the Chinese strings where the context provides none.
  const strings = S.of(context) ?? $zh;
  const { terms, user, privacy } = links(context, carrier, LINK_BLUE);
  // The carrier's terms and their joining word come as a pair, so without a carrier no stray 以及 is
  // left. With one, the order is terms, 以及, user agreement, privacy policy.
  const parts = [strings.acceptAndAgree, ...(terms ? [terms, '以及'] : []), user, strings.andUser, privacy];
  return (
    <Row cross="start">
      <VTGestureDetector behavior="opaque" semanticsLabel={markLabel(accepted)} onTap={onToggle}>
        <Padding padding={{ left: 2, top: 14, right: 8, bottom: 14 }}>
          {accepted ? (
            <Picture src="assets/images/icon_check.png" width={16} height={16} />
          ) : (
            <Box width={16} height={16} shape="circle" border={{ color: Palette.textDisabled }} />
          )}
        </Padding>
      </VTGestureDetector>
      <Expanded>
        <Padding padding={{ top: 12, bottom: carrier ? 0 : 12 }}>{sentence(parts)}</Padding>
      </Expanded>
    </Row>
  );
}

/** `showHint` anchors the hint to the tick box, which moves with the length of the centred sentence. */
export function SheetAgreementLine({ accepted, onToggle, carrier, showHint }: AgreementProps & { showHint?: boolean }) {
  // The sheet passes `top_padding` on to the web page, which the full-page style doesn't. Its
  // sentence also puts the carrier's terms last, after 及.
  const { terms, user, privacy } = links(useBuildContext(), carrier, SHEET_GREEN, { top_padding: 10 });
  return (
    <Row main="center" cross="start">
      <Stack>
        <VTGestureDetector behavior="opaque" semanticsLabel={markLabel(accepted)} onTap={onToggle}>
          <Box width={24} height={28} padding={{ top: 2 }} alignment="topCenter">
            <Box width={16} height={16} shape="circle" border={{ color: SHEET_GREEN }} alignment="center">
              {accepted && <Picture src="assets/images/icon_check_b_test.png" width={8} />}
            </Box>
          </Box>
        </VTGestureDetector>
        {showHint && <AgreementHint side="above" frameLeft={-6} arrowLeft={5} />}
      </Stack>
      <Flexible>{sentence(['登录即同意', user, '和', privacy, ...(terms ? ['及', terms] : [])])}</Flexible>
    </Row>
  );
}

/**
 * Names what a tap will do, not the present state: an accepted line is read out as 取消勾选协议.
 */
function markLabel(accepted: boolean): string {
  return accepted ? '取消勾选协议' : '勾选协议';
}

/**
 * Builds the links for both styles, which differ in colour, page parameters and word order.
 * `terms` is undefined without a carrier, and the callers test for that.
 */
function links(context: BuildContext, carrier: AgreementProps['carrier'], color: Color, pageParams = {}) {
  const strings = S.of(context) ?? $zh;
  const link = (text: string, url: string, title: string) => {
    // `pageParams` is spread first, so it can add parameters but never replace the link's own
    // `url` and `title`.
    const onTap = () => void RouterUtil().navigator(context, '//webview', { params: { ...pageParams, url, title } });
    return new TextSpan({ text, style: regular(12, color), recognizer: { onTap } });
  };
  return {
    terms: carrier && link(`《${carrier.name}认证服务条款》`, CARRIER_TERMS.get(carrier.code) ?? '', '服务与隐私协议'),
    user: link(strings.userAgree, VTCommonUrl.userProtocol, '用户协议'),
    privacy: link(strings.userPrivate, VTCommonUrl.privacyProtocol, '隐私协议'),
  };
}

/**
 * The grey style applies to the plain strings; each link span brings its own colour.
 */
function sentence(children: (string | TextSpan)[]) {
  return <RichText text={new TextSpan({ style: regular(12, Palette.textHint), children })} />;
}

/**
 * Both offsets count from the left edge of the surrounding `Stack` and may be negative: the
 * sheet's -6 lets the frame stick out to the left of the tick box.
 */
interface AgreementHintProps {
  side: 'above' | 'below';
  frameLeft: number;
  arrowLeft: number;
}

/** Asks the user to tick the box. It goes into a `Stack` with the agreement line, to which its offsets refer. */
export function AgreementHint({ side, frameLeft, arrowLeft }: AgreementHintProps) {
  // The arrow and the frame overlap, so they look like one bubble. Above, the arrow spans -10 to 0
  // and the frame -35 to -3; below, 33 to 43 and 38 to 70. The one picture serves both sides,
  // turned by 180 degrees for the upper one. A new height for either needs new offsets.
  const isAbove = side === 'above';
  return (
    <IgnorePointer>
      <Positioned left={arrowLeft} top={isAbove ? -10 : 33}>
        <Transform rotate={isAbove ? 180 : 0}>
          <Picture src="assets/images/hint_arrow.png" height={10} />
        </Transform>
      </Positioned>
      <Positioned left={frameLeft} top={isAbove ? -35 : 38}>
        <Box width={108} height={32} alignment="center" picture={{ src: 'assets/images/hint_frame.png', fit: 'fill' }}>
          <Text style={regular(14, Palette.white)}>请先勾选协议</Text>
        </Box>
      </Positioned>
    </IgnorePointer>
  );
}
