// "npm run phone ios" copies this file from tools/phone/ios: change it there.
import UIKit
import UserNotifications
import WebKit
import Capacitor
import FBSDKCoreKit

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = AppViewController()
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
    }

    func sceneDidBecomeActive(_ scene: UIScene) {
        // The number on the icon comes with a notification, and nothing else takes it off.
        UNUserNotificationCenter.current().setBadgeCount(0)
        // When iOS reports that it has ended the page, Capacitor reloads the page by itself. The delay lets that begin:
        // `reloadIfEnded` is only for an end that iOS has not reported.
        DispatchQueue.main.asyncAfter(deadline: .now() + 0.5) {
            (self.window?.rootViewController as? AppViewController)?.reloadIfEnded()
        }
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        if AppDelegate.hasFacebook, let url = URLContexts.first?.url {
            _ = FBSDKCoreKit.ApplicationDelegate.shared.application(UIApplication.shared, open: url, sourceApplication: nil, annotation: nil)
        }
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
    }
}

/// Lets only the app's own page call plugins. Capacitor accepts these calls from every frame, and the pages of banks
/// and product makers run in frames.
class AppViewController: CAPBridgeViewController, WKScriptMessageHandler, WKUIDelegate {
    override func capacitorDidLoad() {
        let messages = webView?.configuration.userContentController
        messages?.removeScriptMessageHandler(forName: "bridge")
        messages?.add(self, name: "bridge")
        webView?.uiDelegate = self
        NotificationCenter.default.addObserver(self, selector: #selector(clockTapped), name: .capacitorStatusBarTapped, object: nil)
    }

    /// Ionic scrolls to the top on this event, as every app does.
    @objc func clockTapped() {
        bridge?.triggerJSEvent(eventName: "statusTap", target: "window")
    }

    func userContentController(_ userContentController: WKUserContentController, didReceive message: WKScriptMessage) {
        // Capacitor's own handler of plugin calls is also the web view's navigation delegate.
        guard message.frameInfo.isMainFrame, let handler = webView?.navigationDelegate as? WKScriptMessageHandler else { return }
        handler.userContentController(userContentController, didReceive: message)
    }

    /// A link that asks for a new window opens outside the app. `alert()` and `prompt()` get no answer, as this class
    /// has no methods for them: Capacitor's methods would let the `prompt()` of any frame read and set cookies.
    func webView(_ webView: WKWebView,
                 createWebViewWith configuration: WKWebViewConfiguration,
                 for navigationAction: WKNavigationAction,
                 windowFeatures: WKWindowFeatures) -> WKWebView? {
        if let url = navigationAction.request.url {
            UIApplication.shared.open(url)
        }
        return nil
    }

    /// After hours in the background, WebKit may have ended the page without telling: the screen would stay white.
    func reloadIfEnded() {
        webView?.evaluateJavaScript("document.readyState") { _, error in
            // A page that is slow answers late; only one that is gone fails to.
            if error != nil { self.webView?.reload() }
        }
    }
}
