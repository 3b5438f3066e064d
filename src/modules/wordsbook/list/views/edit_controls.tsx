/** The app bar's button, its menu and the bar of edit mode. */
import { Palette } from '@/constants/palette';
import { UIUtil } from '@/infra/util/ui_util';
import { showKXModalBottomSheet } from '@/infra/widget/dialog/modal_bottom_sheet';
import { TapShield } from '@/infra/widget/tap_shield';
import { medium, regular } from '@/infra/widget/text/text_styles';
import { VTGestureDetector } from '@/infra/widget/vt_gesture_detector';
import { Box, type BuildContext, Column, Hairline, Row, Text, useBuildContext } from '@/toolkit';
import { BookIcon, barShadow, SelectionMark } from './look';

const cancelStyle = medium(12);
const selectAllStyle = medium(16);
const menuStyle = regular(16);
const menuCancelStyle = menuStyle.copyWith({ color: Palette.textSecondary });

export function NavRightButton(props: { isEditMode: boolean; onMore(): void; onCancel(): void }) {
  return props.isEditMode ? (
    <VTGestureDetector onTap={props.onCancel}>
      <Box width={48} height={28} margin={{ right: 16 }} radius={14} color={Palette.background} alignment="center">
        <Text style={cancelStyle}>取消</Text>
      </Box>
    </VTGestureDetector>
  ) : (
    <VTGestureDetector behavior="opaque" semanticsLabel="更多" onTap={props.onMore}>
      <Box width={56} height={44} alignment="center">
        <BookIcon name="more" />
      </Box>
    </VTGestureDetector>
  );
}

export enum EditMenuChoice {
  cancel,
  sort,
  edit,
}

/** The first item offers the order that is not in force. */
export function showEditMenu(context: BuildContext, isIndexSorted: boolean): Promise<EditMenuChoice | undefined> {
  const bottom = UIUtil.getNotchBottomPadding(context);
  return showKXModalBottomSheet<EditMenuChoice>(context, () => (
    <Box color={Palette.white} radius={{ topLeft: 16, topRight: 16 }} padding={{ bottom }}>
      <Column mainSize="min" cross="stretch">
        <MenuItem text={isIndexSorted ? '按时间排序' : '按字母排序'} choice={EditMenuChoice.sort} />
        <TapShield>
          <Box color={Palette.white}>
            <Hairline color={Palette.background} />
          </Box>
        </TapShield>
        <MenuItem text="编辑" choice={EditMenuChoice.edit} />
        <Box height={8} color={Palette.background} />
        <MenuItem text="取消" choice={EditMenuChoice.cancel} />
      </Column>
    </Box>
  ));
}

function MenuItem({ text, choice }: { text: string; choice: EditMenuChoice }) {
  const context = useBuildContext();
  return (
    <VTGestureDetector behavior="opaque" onTap={() => context.route?.close(choice)}>
      <Box height={56} alignment="center">
        <Text style={choice === EditMenuChoice.cancel ? menuCancelStyle : menuStyle}>{text}</Text>
      </Box>
    </VTGestureDetector>
  );
}

export interface SelectAllBarProps {
  isSelectAll: boolean;
  deleteEnable: boolean;
  onSelectAll(value: boolean): void;
  onDelete(): void;
}

export function SelectAllBar({ isSelectAll, deleteEnable, onSelectAll, onDelete }: SelectAllBarProps) {
  const bottom = UIUtil.getNotchBottomPadding(useBuildContext());
  return (
    <Box height={56 + bottom} padding={{ bottom }} color={Palette.white} shadow={barShadow}>
      <Row main="spaceBetween">
        <VTGestureDetector behavior="opaque" onTap={() => onSelectAll(!isSelectAll)}>
          <Row mainSize="min">
            <SelectionMark selected={isSelectAll} />
            <Text style={selectAllStyle}>全部选中</Text>
          </Row>
        </VTGestureDetector>
        <VTGestureDetector behavior="opaque" semanticsLabel="删除所选" onTap={deleteEnable ? onDelete : undefined}>
          <Box width={56} alignment="center">
            <BookIcon name={`edit_delete_${deleteEnable ? 'on' : 'off'}`} />
          </Box>
        </VTGestureDetector>
      </Row>
    </Box>
  );
}
