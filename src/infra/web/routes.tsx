import { lazyPage } from '@/toolkit';
import { type RouteTable, webUrlParam } from '../router/route_table';

const VTWebView = lazyPage(async () => (await import('./webview/vt_webview')).VTWebView);

export const routes: RouteTable = {
  '//webview': (bundle) => {
    webUrlParam(bundle, 'url'); // Throws for a script URL, so that no page opens.
    return <VTWebView bundle={bundle} />;
  },
};
