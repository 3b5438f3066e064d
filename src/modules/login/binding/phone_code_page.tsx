/*
 * Lays out the phone and SMS code form and leaves the work behind it to a controller that the
 * subclass supplies along with a heading. Text, focus nodes, country code and countdown live in
 * that controller and are read on each build, so the page holds no form state of its own. Sending
 * a code and committing pass the logout check first; choosing a country code does not. Editing
 * ends when the user taps outside the fields, when another page covers this one and when it
 * closes.
 */
import type { ReactNode } from 'react';
import { Palette } from '@/constants/palette';
import { PageStatus, VTLifecycleState, VTNetPageMixin } from '@/infra/base';
import { VTButton } from '@/infra/widget/vt_button';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { BackScope, Column, ScrollView } from '@/toolkit';
import { AreaCode, InputRow, RowAction, RowField } from '../form/input_row';
import type { PhoneCodeController } from './phone_code_controller';

/**
 * Matches exactly one ASCII digit, so "12" as a whole fails it; input has to be tested character
 * by character.
 */
const DIGIT = /^[0-9]$/;

/** Base of the binding and rebinding pages: the number, the code and the commit button. It refuses the back key. */
export abstract class PhoneCodePageState<P extends object> extends VTNetPageMixin(VTLifecycleState) {
  /**
   * `declare` narrows the type without creating a field. A plain field declaration could reset the
   * inherited value to undefined.
   */
  declare widget: Readonly<P>;
  override pageStatus = PageStatus.normal;

  protected abstract readonly controller: PhoneCodeController<P>;
  protected abstract buildHeading(): ReactNode;

  /** On a small phone the keyboard would cover the code field. */
  override get resizeToAvoidBottomInset(): boolean {
    return true;
  }

  protected buildFooter(): ReactNode {
    return null;
  }

  override didPushNext() {
    super.didPushNext();
    this.controller.endEditing();
  }

  override didPop() {
    super.didPop();
    this.controller.endEditing();
  }

  override build() {
    return (
      <BackScope onBack={() => false}>
        <VTGestureDetector behavior="opaque" excludeFromSemantics onTap={() => this.controller.endEditing()}>
          {super.build()}
        </VTGestureDetector>
      </BackScope>
    );
  }

  buildDataWidget() {
    const { controller } = this;
    return (
      <ScrollView clamping padding={{ left: 16, top: 24, right: 16, bottom: 16 }}>
        <Column cross="stretch">
          {this.buildHeading()}
          <InputRow margin={{ top: 36 }}>
            <AreaCode code={controller.countryCode} onTap={() => void controller.selectCountryCode()} />
            <RowField
              controller={controller.phoneController}
              focusNode={controller.phoneFocusNode}
              hint="请输入手机号"
              allow={DIGIT}
              maxLength={14}
              autofocus
            />
            <RowAction
              text={this._sendCodeText()}
              color={controller.smsSendState === 'idle' ? Palette.green : Palette.textDisabled}
              onTap={() => this._unlessLoggedOut(() => controller.sendSmsCode())}
            />
          </InputRow>
          <InputRow margin={{ top: 20, bottom: 40 }}>
            <RowField
              controller={controller.smsCodeController}
              focusNode={controller.smsCodeFocusNode}
              hint="请输入验证码"
              allow={DIGIT}
            />
          </InputRow>
          <VTButton.green text="绑定手机号" onTap={() => this._unlessLoggedOut(() => controller.commit())} />
          {this.buildFooter()}
        </Column>
      </ScrollView>
    );
  }

  /**
   * Takes a function rather than a promise, so that no request starts before the check. When the
   * interceptor returns true, the step is dropped.
   */
  private _unlessLoggedOut(step: () => Promise<void>): void {
    if (!this.logoutInterceptor()) void step();
  }

  /**
   * With 42 seconds left the label reads 重新发送（+42s）. There is no default case, so under strict
   * null checks a new state without a label here fails to compile.
   */
  private _sendCodeText(): string {
    switch (this.controller.smsSendState) {
      case 'idle':
        return '获取验证码';
      case 'sending':
        return '发送中';
      case 'countingDown':
        return `重新发送（+${this.controller.secondsLeft}s）`;
    }
  }
}
