package org.kelvara.host;

import com.jogamp.opengl.GLCapabilities;
import com.jogamp.opengl.GLDrawableFactory;
import com.jogamp.opengl.GLOffscreenAutoDrawable;
import com.jogamp.opengl.GLProfile;
import com.jogamp.opengl.util.GLReadBufferUtil;
import java.io.File;
import java.io.IOException;
import java.io.PrintStream;
import java.io.UncheckedIOException;
import java.net.URL;
import java.net.URLConnection;
import java.nio.Buffer;
import java.nio.charset.StandardCharsets;
import java.security.GeneralSecurityException;
import java.security.SecureRandom;
import java.util.ArrayDeque;
import java.util.Base64;
import javax.crypto.Cipher;
import javax.crypto.SecretKey;
import javax.crypto.spec.GCMParameterSpec;
import javax.crypto.spec.SecretKeySpec;

/**
 * A host with a small surface. It taps its way through the login of a channel into the store and into a
 * battle, and prints what the game asks of it.
 */
public class GameActivity {
  static final PrintStream out = new PrintStream(System.out, true, StandardCharsets.UTF_8);
  static int paid, logins;
  private final GLOffscreenAutoDrawable surface = makeSurface();
  private final ArrayDeque<Runnable> answers = new ArrayDeque<>();
  private boolean stays, askedToLogIn, ordered, types;
  private final long end = System.currentTimeMillis() + 1_200_000;

  /** Takes the library, the folder of the game's files, the player's folder, and a file for a picture. */
  public static void main(String[] words) throws InterruptedException {
    System.load(words[0]);
    new GameActivity().play(words[1], words[2], words[3]);
  }

  private void play(String resources, String writable, String picture) throws InterruptedException {
    nativeSetLoginType("huawei");
    out.println("without a context: " + nativeStart(resources, writable, 320, 480));
    surface.display();
    surface.getContext().makeCurrent();

    if (!nativeStart(resources, writable, 320, 480)) System.exit(1);
    nativeCheckPurchase(); // too early
    tap(203, 437); // agrees, and the host then stops the game
    out.println("stopped: " + !nativeFrame(0));

    if (!nativeStart(resources, writable, 320, 480)) System.exit(1);
    tap(203, 437);
    surface.setSurfaceSize(480, 480);
    nativeResize(480, 480);
    logIn("user \ud83d\udc09", 240);
    nativeStop(); // before the server has answered

    surface.setSurfaceSize(360, 480);
    if (!nativeStart(resources, writable, 360, 480)) System.exit(1);
    logIn("user \ud83d\udc09", 180);
    while (!ordered) {
      tap(320, 8); // the rubies at the top lead to the store
      tap(278, 290); // pays
    }
    for (; paid < 2; frame()) nativeCheckPurchase(); // is put off while another request is pending
    screen().write(new File(picture));
    while (!types) {
      tap(70, 82); // back
      tap(152, 340); // the chat
      tap(142, 421); // its line
    }

    Share.nativeShareResult("sent \ud83d\udc09", 100);
    nativeEndGame();
    out.println("runs: " + nativeFrame(0));
    if (!nativeStart(resources, writable + "/other", 360, 480)) System.exit(1);
    tap(203, 437);
    logIn("a recruit", 180);
    for (logins = 0; logins == 0;) frame();
    for (int i = 0; i < 40; ++i) frame(); // into the first battle
    nativeLoginCallBack("user \ud83d\udc09", "token"); // too late
    Buffer before = screen().getPixelBuffer().buffer;
    loseContext();
    out.println("after the loss: " + (screen().getPixelBuffer().buffer.equals(before) ? "the same" : "another"));
    nativeStop();
    surface.getContext().release();
    surface.destroy();
  }

  private static GLOffscreenAutoDrawable makeSurface() {
    GLCapabilities wish = new GLCapabilities(GLProfile.get(GLProfile.GLES2));
    wish.setPBuffer(true);
    return GLDrawableFactory.getFactory(wish.getGLProfile()).createOffscreenAutoDrawable(null, wish, null, 320, 480);
  }

  private void logIn(String user, float middle) throws InterruptedException {
    for (askedToLogIn = false; !askedToLogIn;) tap(middle, 437); // closes the news, then enters
    nativeVerifyPurchase("ruby60", "", "receipt"); // too early
    nativeLoginCallBack(user, "token\0\u00e9");
  }

  /** What a phone does to a game in the background. */
  private void loseContext() {
    nativeOnPause();
    surface.getContext().release();
    surface.setContext(surface.createContext(null), true);
    surface.getContext().makeCurrent();
    nativeNewContext();
    nativeOnResume();
  }

  private GLReadBufferUtil screen() {
    nativeFrame(0);
    GLReadBufferUtil screen = new GLReadBufferUtil(false, false);
    screen.readPixels(surface.getGL(), false);
    return screen;
  }

  private void tap(float x, float y) throws InterruptedException {
    nativeTouchBegan(0, x, y);
    nativeTouchBegan(1, 0, 0); // a second finger, which is ignored
    nativeTouchEnded(0, x, y);
    frame();
  }

  private void frame() throws InterruptedException {
    if (System.currentTimeMillis() > end) throw new IllegalStateException("the game is stuck");
    while (!answers.isEmpty()) answers.remove().run();
    nativeFrame(0.1f);
    surface.swapBuffers();
    Thread.sleep(10);
  }

  void onPrivacyAgreed() { out.println("onPrivacyAgreed"); }
  void initSDK() { throw new IllegalStateException("a kit that fails"); }
  void requestPermission() {
    if (stays) answers.add(this::nativeRequestPermissionCallBack);
    else nativeStop();
    stays = true;
  }
  void login() { askedToLogIn = true; }

  void submitRoleData(String id, String name, int level, long created, String server, String serverId) {
    out.println(String.join("|", "submitRoleData", id, name, "" + level, "" + created, server, serverId));
  }

  void openKeyboard(int kind) {
    out.println("openKeyboard|" + kind);
    types = true;
  }

  /** The store has one receipt that was paid and not consumed. */
  void queryPurchases() { answers.add(() -> nativeVerifyPurchase("ruby60", "", "receipt")); }
  void consumeOwnedPurchase(String token) { out.println("consumed: " + token); }

  void purchase(String product, String order, int amount, String description, String agent, String extra, String login) {
    out.println(String.join("|", "purchase", product, order, "" + amount, description, extra, login));
    ordered = true;
    for (int i = 0; i < 5; ++i) nativeFrame(0.1f); // while the store shows a dialog
    try { // what the store does once it has the money
      URLConnection paid = new URL(agent + "/api/Order/Paid").openConnection();
      paid.setDoOutput(true);
      paid.getOutputStream().write(("{\"orderId\":\"" + order + "\"}").getBytes());
      paid.getInputStream().close();
    } catch (IOException error) {
      throw new UncheckedIOException(error);
    }
  }

  private native boolean nativeStart(String resources, String writable, int width, int height);
  private native boolean nativeFrame(float seconds);
  private native void nativeResize(int width, int height);
  private native void nativeStop();
  private native void nativeNewContext();
  private native void nativeOnPause();
  private native void nativeOnResume();
  private native void nativeTouchBegan(int finger, float x, float y);
  private native void nativeTouchEnded(int finger, float x, float y);
  private native void nativeSetLoginType(String channel);
  private native void nativeRequestPermissionCallBack();
  private native void nativeLoginCallBack(String uid, String token);
  private native void nativeVerifyPurchase(String product, String order, String token);
  private native void nativeCheckPurchase();
  private native void nativeEndGame();
}

class Utility {
  /** A phone keeps it in its key store; this one ends with the program. */
  private static final SecretKey KEY = new SecretKeySpec(new SecureRandom().generateSeed(16), "AES");

  static void log(String line) { GameActivity.out.println("told: " + line); }
  static int getCurrentLanguage() { return 0; }
  static String getVersion() { return "1.0"; }
  static String getDeviceId() { return "a telephone"; }

  static String protect(String secret) throws GeneralSecurityException {
    Cipher cipher = Cipher.getInstance("AES/GCM/NoPadding");
    cipher.init(Cipher.ENCRYPT_MODE, KEY);
    byte[] sealed = cipher.doFinal(secret.getBytes(StandardCharsets.UTF_8));
    Base64.Encoder text = Base64.getEncoder();
    return text.encodeToString(cipher.getIV()) + " " + text.encodeToString(sealed);
  }

  static String unprotect(String text) throws GeneralSecurityException {
    String[] parts = text.split(" ");
    Cipher cipher = Cipher.getInstance("AES/GCM/NoPadding");
    cipher.init(Cipher.DECRYPT_MODE, KEY, new GCMParameterSpec(128, Base64.getDecoder().decode(parts[0])));
    return new String(cipher.doFinal(Base64.getDecoder().decode(parts[1])), StandardCharsets.UTF_8);
  }
}

class Share {
  static native void nativeShareResult(String text, int code);
}

class Analytics {
  static void setAccount(String account, int level, String serverId) { ++GameActivity.logins; }
  static void pay(String order, String product, int amount) {
    GameActivity.out.println(String.join("|", "paid", order, product, "" + amount));
    ++GameActivity.paid;
  }
}

class CrashReport {
  static void initCrashReport(String id, boolean debug) { GameActivity.out.println("crashes|" + id + "|" + debug); }
  static void setCrashChannel(String channel) { GameActivity.out.println("channel|" + channel); }
  static void setUserId(String id) {}
}
