import { Column, OutlinedTextField, type OutlinedTextFieldProps, RaisedButton, Row } from '@/toolkit';

/** The field that takes a lesson id or exercise ids. */
export const LESSON_FIELD = {
  hint: '请输入lesson id 或者exercise id\n\nexercise id必须要以一个空格分割和结尾',
  keyboardType: 'multiline',
  minLines: 4,
  maxLines: 10,
} as const;

interface IdFormProps extends OutlinedTextFieldProps {
  button: string;
  gap?: number;
  onTap(): void;
}

/** A text field with its button below it, at the right. */
export function IdForm({ button, gap = 8, onTap, ...field }: IdFormProps) {
  return (
    <Column mainSize="min" cross="stretch" gap={gap}>
      <OutlinedTextField autocorrect={false} {...field} />
      <Row main="end">
        <RaisedButton text={button} onTap={onTap} />
      </Row>
    </Column>
  );
}
