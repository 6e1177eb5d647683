package org.kelvara.host;

import java.io.PrintStream;
import java.nio.charset.StandardCharsets;
import java.util.ArrayDeque;

/** A host that taps its way through the login of a channel, and prints what the game asks of it. */
public class GameActivity {
  static final PrintStream out = new PrintStream(System.out, true, StandardCharsets.UTF_8);
  private final ArrayDeque<Runnable> answers = new ArrayDeque<>();
  private boolean askedToLogIn;
  static boolean loggedIn;

  /** The library, the folder of the game's files, and that for the player's. */
  public static void main(String[] words) throws InterruptedException {
    System.load(words[0]);
    new GameActivity().play(words[1], words[2]);
  }

  private void play(String resources, String writable) throws InterruptedException {
    nativeSetLoginType("uc");
    if (!nativeStart(resources, writable, 640, 960)) System.exit(1);
    nativeCheckPurchase(); // too early
    tap(407, 85); // agrees
    for (int tries = 0; !askedToLogIn && tries < 2000; ++tries) tap(320, 85); // the news, the start
    for (int frames = 0; !loggedIn && frames < 5000; ++frames) frame();
    Share.nativeShareResult("sent \ud83d\udc09", 100);
    nativeEndGame();
    out.println("runs: " + nativeFrame(0));
    nativeStop();
  }

  private void tap(float x, float y) throws InterruptedException {
    nativeTouchBegan(x, y);
    nativeTouchEnded(x, y);
    frame();
  }

  private void frame() throws InterruptedException {
    while (!answers.isEmpty()) answers.remove().run();
    nativeFrame(0.1f);
    Thread.sleep(10);
  }

  void onPrivacyAgreed() { out.println("onPrivacyAgreed"); }
  void initSDK() { throw new IllegalStateException("a kit that fails"); }
  void requestPermission() { answers.add(this::nativeRequestPermissionCallBack); }

  void login() {
    askedToLogIn = true;
    answers.add(() -> nativeLoginCallBack("user \ud83d\udc09", "token\0\u00e9"));
  }

  void submitRoleData(String id, String name, int level, long created, String server, String serverId) {
    out.println(String.join("|", "submitRoleData", id, name, "" + level, "" + created, server, serverId));
    loggedIn = true;
  }

  private native boolean nativeStart(String resources, String writable, int width, int height);
  private native boolean nativeFrame(float seconds);
  private native void nativeStop();
  private native void nativeTouchBegan(float x, float y);
  private native void nativeTouchEnded(float x, float y);
  private native void nativeSetLoginType(String channel);
  private native void nativeRequestPermissionCallBack();
  private native void nativeLoginCallBack(String uid, String token);
  private native void nativeCheckPurchase();
  private native void nativeEndGame();
}

class Utility {
  static int getCurrentLanguage() { return 0; }
  static String getVersion() { return "1.0"; }
  static String getDeviceId() { return "a telephone"; }
}

class Share {
  static native void nativeShareResult(String text, int code);
}

class Analytics {
  static void setAccount(String account, int level, String serverId) {}
}

class CrashReport {
  static void initCrashReport(String id, boolean debug) { GameActivity.out.println("crashes|" + id + "|" + debug); }
  static void setCrashChannel(String channel) { GameActivity.out.println("channel|" + channel); }
  static void setUserId(String id) {}
}
