/*
 * Shows the toolkit's own controls in working order, each with just enough state to respond.
 * Switches and the action sheet use hooks, while the tabs are a `State` class that owns a
 * controller and rebuilds when it reports a change. The texture sample stands in for a view of the
 * host: it attaches an iframe under an id, and `Texture` shows it by that id in four orientations.
 */
import { useEffect, useState } from 'react';
import { ToastUtil } from '@/infra/widget/toast/toast_util';
import { textures } from '@/platform';
import {
  Box,
  Checkbox,
  Column,
  DashedLine,
  DashedOutline,
  Hairline,
  ListTile,
  OutlinedTextField,
  Padding,
  RaisedButton,
  Row,
  SizedBox,
  State,
  Switch,
  showActionSheet,
  TabController,
  TabPageView,
  Text,
  Texture,
  useBuildContext,
  view,
} from '@/toolkit';
import type { Pieces } from '../main';

/**
 * One value drives all four controls. The second checkbox shows the opposite, so what it reports
 * is negated: while the value is true it is off, a tap reports true, and the value becomes false.
 * The second switch has no handler and only follows.
 */
function Toggles() {
  const [value, setValue] = useState(true);
  return (
    <Row gap={12}>
      <Switch value={value} onChanged={setValue} activeColor={0xff0ccc8c} />
      <Switch value={!value} />
      <Checkbox value={value} onChanged={setValue} />
      <Checkbox value={!value} onChanged={(off) => setValue(!off)} />
    </Row>
  );
}

function ActionSheetButton() {
  const context = useBuildContext();
  // Waits until the sheet is closed and then shows its result. `String` also turns a missing
  // result into readable text.
  const open = async () => {
    const result = await showActionSheet(context, {
      actions: [
        { text: '保存', value: 'save' },
        { text: '删除', value: 'delete', isDestructive: true },
      ],
      cancel: { text: '取消', value: 'cancel', isDefault: true },
    });
    ToastUtil.showShortToast(String(result));
  };
  return <RaisedButton text="Open" onTap={open} />;
}

const TAB_COLORS = [0xffffe3b3, 0xffc9f2e3, 0xffd6e6ff];

/**
 * Owns the controller that the pages and the two buttons share. The buttons only tell the
 * controller where to go, and the number between them is read back from it.
 */
class TabsState extends State {
  /**
   * The length comes from the colours, so another colour adds a page. As a field it exists before
   * `initState` subscribes to it.
   */
  private readonly _tabs = this.own(new TabController({ length: TAB_COLORS.length }));

  /**
   * Without this subscription the number would keep its old value, since nothing else here calls
   * `setState`.
   */
  override initState() {
    this.own(this._tabs.listen(() => this.setState()));
  }

  build() {
    const tabs = this._tabs;
    const page = (index: number) => <Box color={TAB_COLORS[index]} />;
    return (
      <Column mainSize="min" gap={8}>
        <SizedBox height={40}>
          <TabPageView controller={tabs} itemBuilder={page} />
        </SizedBox>
        <Row main="spaceBetween">
          <RaisedButton text="Previous" onTap={() => tabs.animateTo(tabs.index - 1)} />
          <Text>{tabs.index}</Text>
          <RaisedButton text="Next" onTap={() => tabs.animateTo(tabs.index + 1)} />
        </Row>
      </Column>
    );
  }
}

const Tabs = view(TabsState);

/** Negative ids are never used by the host. */
function SampleTexture({ quarterTurns }: { quarterTurns: number }) {
  // Turns 0 to 3 give the ids -1 to -4, so the four samples on the page never share one.
  const textureId = -1 - quarterTurns;
  // Attaching is a side effect outside React's tree, so it is undone on unmounting. When the id
  // changes, React runs the cleanup with the old id before it attaches the new one.
  useEffect(() => {
    const frame = document.createElement('iframe');
    // A checkbox and a word make it visible which way is up and whether a tap lands where the
    // turned picture shows it.
    frame.srcdoc = '<body style="margin:4px;background:#d6e6ff"><input type="checkbox">Up';
    textures.attach(textureId, frame);
    return () => textures.detach(textureId);
  }, [textureId]);
  return (
    <SizedBox width={76} height={52}>
      <Texture textureId={textureId} quarterTurns={quarterTurns} />
    </SizedBox>
  );
}

/**
 * Components without props, such as `Toggles`, are listed as they are, because the gallery renders
 * each entry as a component. `Tabs` is wrapped in a function.
 */
export const pieces: Pieces = {
  'Switch, Checkbox': Toggles,
  ListTile: () => (
    <Box color={0xffffffff}>
      <Column mainSize="min">
        <ListTile title="Title" onTap={() => {}} />
        <Hairline color={0x1f000000} />
        <ListTile title="Title" subtitle="Subtitle" trailing={<Text>›</Text>} onTap={() => {}} />
      </Column>
    </Box>
  ),
  OutlinedTextField: () => <OutlinedTextField hint="请填写具体原因" fillColor={0xffffffff} minLines={2} maxLines={4} />,
  'RaisedButton, showActionSheet': ActionSheetButton,
  TabPageView: () => <Tabs />,
  DashedLine: () => <DashedLine color={0xff999da6} />,
  DashedOutline: () => (
    <DashedOutline color={0xffffae25} radius={8} inset={1}>
      <Padding padding={12}>
        <Text>学习同伴</Text>
      </Padding>
    </DashedOutline>
  ),
  'Texture, 0 to 3 quarter turns': () => (
    <Row gap={8}>
      {[0, 1, 2, 3].map((turns) => (
        <SampleTexture key={turns} quarterTurns={turns} />
      ))}
    </Row>
  ),
};
