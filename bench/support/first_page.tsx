/** A first page: text, an image and a button in a list, a dialog and a host call. */
import { connectHost, MethodChannel } from '@/platform';
import {
  Box,
  Column,
  GestureDetector,
  Navigator,
  PageRoute,
  Picture,
  runApp,
  ScrollView,
  showGeneralDialog,
  Text,
} from '@/toolkit';

await connectHost();
const page = new PageRoute((context) => (
  <ScrollView>
    <Column>
      <Picture src="assets/images/appbar/back_arr.png" />
      <GestureDetector onTap={() => showGeneralDialog(context, () => <Text>Hello</Text>)}>
        <Box color={0xffffffff}>
          <Text>Open</Text>
        </Box>
      </GestureDetector>
    </Column>
  </ScrollView>
));
void new MethodChannel('common').invoke('getVersion');
runApp(<Navigator initialRoutes={() => [page]} />);
