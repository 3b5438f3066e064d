import { Palette } from '@/constants/palette';
import { Box, Column, Expanded, GestureDetector, Padding, State, Text, view } from '@/toolkit';
import { copyText, regular, ScrollingColumn, ToolPage } from '../tool_page';

/** One logged response, as readable text or as JSON. A long press copies the form that is shown. */
class HttpResponseState extends State<{ url: string; response: string; responseExport: string }> {
  private _showsJson = false;

  build() {
    const { url, response, responseExport } = this.widget;
    const content = this._showsJson ? responseExport : response;
    const toggle = () => this.setState(() => (this._showsJson = !this._showsJson));
    return (
      <ToolPage title="" action={{ text: '切换', onTap: toggle }}>
        <Column cross="stretch">
          <Box color={Palette.background} padding={{ horizontal: 16, vertical: 10 }}>
            <Text style={regular(13, Palette.textSecondary, 19)}>{url}</Text>
          </Box>
          <Expanded>
            <ScrollingColumn inset={10}>
              <GestureDetector behavior="opaque" onLongPress={() => void copyText(content, '已复制')}>
                <Padding padding={{ horizontal: 16 }}>
                  <Text style={regular(13, Palette.text, 19)}>{content}</Text>
                </Padding>
              </GestureDetector>
            </ScrollingColumn>
          </Expanded>
        </Column>
      </ToolPage>
    );
  }
}

export const HttpResponse = view(HttpResponseState);
