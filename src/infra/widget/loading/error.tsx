/** Full-page views for network errors, server errors and empty content. */
import type { ReactNode } from 'react';
import { canLeavePage, leavePage } from '@/infra/router/leave_page';
import { regular, semibold } from '@/infra/widget/text/text_styles';
import { Column, MediaInfo, Padding, Picture, Row, SizedBox, Spacer, Text, useBuildContext } from '@/toolkit';
import { VTButton } from '../vt_button';
import type { VTTextStyle } from '../vt_text_style';

const secondary = regular(14, 0xff7e838c);
const title = semibold(16, 0xff141f33);

function StatePicture({ src }: { src: string }) {
  return <Picture src={src} width={140} height={140} />;
}

function WrappedText({ style, children }: { style: VTTextStyle; children: string }) {
  return (
    <Padding padding={{ horizontal: 20 }}>
      <Text textAlign="center" style={style}>
        {children}
      </Text>
    </Padding>
  );
}

interface ButtonsProps {
  retryTitle?: string;
  retryClosure?: () => void;
  backClosure?: () => void;
}

/** The back button is shown only if there is somewhere to go back to. */
function Buttons({ retryTitle = '点击重试', retryClosure, backClosure }: ButtonsProps): ReactNode {
  const context = useBuildContext();
  const goBack = backClosure ?? (() => leavePage(context));
  return (
    <Row main="center">
      {(backClosure || canLeavePage(context)) && (
        <>
          <VTButton.greenBorder width={96} height={36} text="点击返回" onTap={goBack} />
          <SizedBox width={8} />
        </>
      )}
      <VTButton.green width={96} height={36} text={retryTitle} onTap={retryClosure} />
    </Row>
  );
}

export interface NetErrorViewProps {
  retryClosure?: () => void;
  backClosure?: () => void;
  title?: string;
  desc?: string;
  retryTitle?: string;
}

export function NetErrorView(props: NetErrorViewProps) {
  return (
    <Column>
      <Spacer />
      <StatePicture src="assets/images/error/error_no_network.png" />
      <SizedBox height={9} />
      <WrappedText style={title}>{props.title ?? '你当前的网络不好请稍后再试'}</WrappedText>
      <SizedBox height={9} />
      <WrappedText style={secondary}>{props.desc ?? '请检查你的网络设置，或点击按钮重试'}</WrappedText>
      <SizedBox height={24} />
      <Buttons retryTitle={props.retryTitle} retryClosure={props.retryClosure} backClosure={props.backClosure} />
      <Spacer />
    </Column>
  );
}

export interface ServerErrorViewProps {
  retryClosure?: () => void;
  backClosure?: () => void;
  message?: string;
}

export function ServerErrorView({ retryClosure, backClosure, message }: ServerErrorViewProps) {
  return (
    <Column>
      <Spacer />
      <StatePicture src="assets/images/error/error_no_server.png" />
      <SizedBox height={9} />
      <Text style={secondary}>{message ?? '你访问的页面加载失败'}</Text>
      <SizedBox height={24} />
      <Buttons retryClosure={retryClosure} backClosure={backClosure} />
      <Spacer />
    </Column>
  );
}

/** Centres the image at 40% of the screen height, assuming an app bar above. */
export function EmptyView({ title = '暂时没有内容' }: { title?: string }) {
  const { size, viewPadding } = MediaInfo.of(useBuildContext());
  return (
    <Column>
      <SizedBox height={Math.max(0, size.height * 0.4 - viewPadding.top - 44 - 70)} />
      <StatePicture src="assets/images/error/error_no_data.png" />
      <SizedBox height={9} />
      <Text style={secondary}>{title}</Text>
      <Spacer />
    </Column>
  );
}
