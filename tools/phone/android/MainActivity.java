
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
        // When memory is short, Android ends the process behind the page alone: without this, the app would close in front of
        // the customer who comes back to it. Until then, a new page would take the memory back from the app in front.
        bridgeBuilder.addWebViewListener(
            new WebViewListener() {
                @Override
                public boolean onRenderProcessGone(WebView webView, RenderProcessGoneDetail detail) {
                    isPageGone = true;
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
        // Capacitor's keeps cookies for any domain that a response names: a maker's page could fill every request to
        // the shop until it refuses them. Through the interface, a page in a frame could do the same.
        CookieHandler.setDefault(new CookieManager());
        bridge.getWebView().removeJavascriptInterface("CapacitorCookiesAndroidInterface");
    }

    @Override
    public void onStart() {
        super.onStart();
        if (isPageGone) recreate();
    }

    /**
     * A page that starts anew needs nothing of this, and parts of it close the app: Capacitor saves a mail with all its
     * pictures, for which Android ends it, and the camera's plugin fails over a photo that was chosen for the page before.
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
