
// "npm run phone android" copies this file from tools/phone/android: change it there.

import android.content.Intent;
import android.os.Bundle;
import android.webkit.RenderProcessGoneDetail;
import android.webkit.WebView;
import androidx.activity.EdgeToEdge;
import androidx.lifecycle.Lifecycle;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.WebViewListener;
import ee.forgr.capacitor.social.login.GoogleProvider;
import ee.forgr.capacitor.social.login.SocialLoginPlugin;
import java.net.CookieHandler;
import java.net.CookieManager;

public class MainActivity extends BridgeActivity {

    private boolean isPageGone;

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        // When memory is short, Android may end only the page's process. Without this listener, the app would close.
        bridgeBuilder.addWebViewListener(
            new WebViewListener() {
                @Override
                public boolean onRenderProcessGone(WebView webView, RenderProcessGoneDetail detail) {
                    isPageGone = true;
                    // In the background, a new page would take memory from the app in use: `onStart` creates it later.
                    if (getLifecycle().getCurrentState().isAtLeast(Lifecycle.State.STARTED)) recreate();
                    return true;
                }
            }
        );
        super.onCreate(savedInstanceState);
        // The app lies behind the phone's bars before Android 15, too.
        EdgeToEdge.enable(this);
    }

    @Override
    protected void load() {
        super.load();
        // Capacitor's cookie manager keeps cookies for any domain that a response names. A product maker's page could
        // set so many for the shop's domain that the shop refuses the long requests.
        CookieHandler.setDefault(new CookieManager());
        // Through this JavaScript interface, a page in a frame could set such cookies, too.
        bridge.getWebView().removeJavascriptInterface("CapacitorCookiesAndroidInterface");
    }

    @Override
    public void onStart() {
        super.onStart();
        if (isPageGone) recreate();
    }

    /**
     * Empties the saved state: the page always starts anew and needs none of it. Two parts of it would even close the
     * app. Capacitor saves an unfinished e-mail with all its pictures, and Android ends an app that saves so much. The
     * camera's plugin fails over a photo that was chosen for the former page.
     */
    @Override
    public void onSaveInstanceState(Bundle outState) {
        super.onSaveInstanceState(outState);
        outState.clear();
    }

    /** When Google asks the customer for access, the sign-in plugin waits until it gets the answer from here. */
    @Override
    protected void onActivityResult(int requestCode, int resultCode, Intent data) {
        super.onActivityResult(requestCode, resultCode, data);
        boolean isGoogles =
            requestCode >= GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MIN && requestCode < GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MAX;
        if (isGoogles && bridge != null) {
            ((SocialLoginPlugin) bridge.getPlugin("SocialLogin").getInstance()).handleGoogleLoginIntent(requestCode, data);
        }
    }
}
