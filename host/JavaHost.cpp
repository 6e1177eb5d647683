// The game inside a Java application. Its classes, in the package org.kelvara.host, are
// GameActivity with the native methods, and Utility, Share, Analytics and CrashReport with static
// ones; tests/host/java has the smallest that will do. All calls, both ways, are made on one
// thread. From `nativeStart` to `nativeStop` the OpenGL ES 2 context of the surface is current
// there.

#include <jni.h>

#include <concepts>
#include <utility>
#include <variant>

#include "app/AppDelegate.h"
#include "app/Native.h"
#include "base/Files.h"
#include "base/Host.h"
#include "base/Log.h"
#include "base/Settings.h"
#include "engine/CurlHttp.h"
#include "engine/TextInput.h"
#include "engine/gles/GlesCanvas.h"
#include "engine/sdl/MixerSound.h"
#include "ui/kit/SoundManager.h"

namespace kelvara {

namespace {

using Text = std::optional<std::string>;  // Java's may be null

// The texts of JNI are no real UTF-8: they differ in NUL and outside the basic plane.

Text fromJava(JNIEnv* env, jobject text) {
  if (!text) return {};
  const jmethodID getBytes =
      env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
  const auto array =
      static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, env->NewStringUTF("UTF-8")));
  if (env->ExceptionCheck()) return {};
  std::string bytes(env->GetArrayLength(array), '\0');
  env->GetByteArrayRegion(array, 0, bytes.size(), reinterpret_cast<jbyte*>(bytes.data()));
  return bytes;
}

jobject toJava(JNIEnv* env, std::string_view text) {
  const jbyteArray array = env->NewByteArray(text.size());
  env->SetByteArrayRegion(array, 0, text.size(), reinterpret_cast<const jbyte*>(text.data()));
  const jclass string = env->FindClass("java/lang/String");
  return env->NewObject(string, env->GetMethodID(string, "<init>", "([BLjava/lang/String;)V"),
                        array, env->NewStringUTF("UTF-8"));
}
auto toJava(JNIEnv*, std::integral auto number) { return number; }

template <class T>
constexpr const char* kSignature = "Ljava/lang/String;";
template <>
constexpr const char* kSignature<bool> = "Z";
template <>
constexpr const char* kSignature<int32_t> = "I";
template <>
constexpr const char* kSignature<int64_t> = "J";
template <>
constexpr const char* kSignature<std::monostate> = "V";

/// A class with static methods, or an object.
class JavaPeer {
 public:
  JavaPeer(JNIEnv* env, const char* className) : env_(env), isClass_(true) {
    const jclass found = env->FindClass(className);
    if (failed())
      log("{}: no such class", className);
    else
      peer_ = env->NewGlobalRef(found);
  }
  JavaPeer(JNIEnv* env, jobject object) : env_(env), peer_(env->NewGlobalRef(object)) {}
  ~JavaPeer() { env_->DeleteGlobalRef(peer_); }
  JavaPeer(const JavaPeer&) = delete;
  JavaPeer& operator=(const JavaPeer&) = delete;

  /// The signature follows from the types. A method that is missing or throws gives an empty
  /// result.
  template <class Result = std::monostate, class... Args>
  Result call(const char* name, const Args&... args) const {
    constexpr int kReferences = 64;
    if (!peer_ || env_->PushLocalFrame(kReferences) != 0) return {};
    const std::string signature =
        (std::string("(") + ... + kSignature<Args>)+")" + kSignature<Result>;
    const jmethodID method =
        isClass_ ? env_->GetStaticMethodID(static_cast<jclass>(peer_), name, signature.c_str())
                 : env_->GetMethodID(env_->GetObjectClass(peer_), name, signature.c_str());
    ++calls_;
    Result result = method ? invoke<Result>(method, toJava(env_, args)...) : Result{};
    --calls_;
    if (failed()) {
      log("the host's {}{} has failed", name, signature);
      result = {};
    }
    env_->PopLocalFrame(nullptr);
    return result;
  }

  /// The game waits for one of the host's methods.
  static bool isCalling() { return calls_ > 0; }

 private:
  template <class Result>
  Result invoke(jmethodID method, auto... args) const {
    const auto as = [&](auto ofClass, auto ofObject) {
      return isClass_ ? (env_->*ofClass)(static_cast<jclass>(peer_), method, args...)
                      : (env_->*ofObject)(peer_, method, args...);
    };
    if constexpr (std::is_same_v<Result, Text>) {
      const jobject text = as(&JNIEnv::CallStaticObjectMethod, &JNIEnv::CallObjectMethod);
      return env_->ExceptionCheck() ? Text() : fromJava(env_, text);
    } else if constexpr (std::is_same_v<Result, int32_t>) {
      return as(&JNIEnv::CallStaticIntMethod, &JNIEnv::CallIntMethod);
    } else {
      as(&JNIEnv::CallStaticVoidMethod, &JNIEnv::CallVoidMethod);
      return {};
    }
  }

  bool failed() const {
    const bool threw = env_->ExceptionCheck();
    env_->ExceptionClear();
    return threw;
  }

  static inline int calls_ = 0;
  JNIEnv* env_;
  bool isClass_ = false;
  jobject peer_ = nullptr;
};

class JavaHost : public Host {
  using View = std::string_view;

 public:
  JavaHost(JNIEnv* env, jobject activity)
      : activity_(env, activity),
        utility_(env, "org/kelvara/host/Utility"),
        share_(env, "org/kelvara/host/Share"),
        analytics_(env, "org/kelvara/host/Analytics"),
        crashes_(env, "org/kelvara/host/CrashReport") {}

  // A Java method has the name of the one here, unless it is told.
  void onPrivacyAgreed() override { activity_.call(__func__); }
  void requestPermission() override { activity_.call(__func__); }
  void initSDK() override { activity_.call(__func__); }
  void login() override { activity_.call(__func__); }
  void exit() override { activity_.call(__func__); }
  void showPrivacyPolicy() override { activity_.call(__func__); }
  void antiAddictionQuery() override { activity_.call(__func__); }
  void realNameRegister() override { activity_.call(__func__); }

  void retrieveProducts(View json) override { activity_.call(__func__, json); }
  std::string getLocalizedPrice(View id) const override {
    return activity_.call<Text>(__func__, id).value_or("");
  }
  void purchaseProduct(View id) override { activity_.call(__func__, id); }
  void queryPurchases() override { activity_.call(__func__); }
  void consumeOwnedPurchase(View token) override { activity_.call(__func__, token); }
  void purchase(const Payment& p) override {
    activity_.call(__func__, p.productId, p.orderId, p.amount, p.description, p.agentUrl, p.extra,
                   p.loginText);
  }
  void submitRoleData(int32_t id, View name, int32_t level, int64_t created, View server,
                      int32_t serverId) override {
    activity_.call(__func__, std::to_string(id), name, level, created, server,
                   std::to_string(serverId));
  }

  void openUrl(View address) override { utility_.call("openURL", address); }
  int32_t getCurrentLanguage() const override { return utility_.call<int32_t>(__func__); }
  int32_t getCountry() const override { return utility_.call<int32_t>(__func__); }
  std::string getVersion() const override { return utility_.call<Text>(__func__).value_or(""); }
  std::string getDeviceId() const override { return utility_.call<Text>(__func__).value_or(""); }
  void setNotification(int32_t id, bool on, View title, View text, int64_t time) override {
    utility_.call(__func__, id, on, title, text, time);
  }
  void openKeyboard() override { activity_.call(__func__); }
  void closeKeyboard() override { activity_.call(__func__); }
  void copyTextToClipboard(View text) override { utility_.call(__func__, text); }
  Text protect(View secret) override { return utility_.call<Text>(__func__, secret); }
  Text unprotect(View text) override { return utility_.call<Text>(__func__, text); }
  void share(View title, View text, View extra, View link) override {
    share_.call("openShare", title, text, extra, link);
  }

  void setAccount(View account, int32_t level, int32_t serverId) override {
    analytics_.call(__func__, account, level, std::to_string(serverId));
  }
  void pay(View order, View product, int32_t amount) override {
    analytics_.call(__func__, order, product, amount);
  }
  void trackEvent(View name, int32_t a, int32_t b, int32_t c, int32_t d) override {
    analytics_.call(__func__, name, a, b, c, d);
  }
  void logLogin() override { analytics_.call(__func__); }
  void logCompletedRegistrationEvent(View method) override { analytics_.call(__func__, method); }
  void logCompletedTutorialEvent(View step) override { analytics_.call(__func__, step); }
  void logPurchase(View id, int32_t amount) override { analytics_.call(__func__, id, amount); }

  void initCrashReport(View id, bool debug) override { crashes_.call(__func__, id, debug); }
  void setCrashChannel(View channel) override { crashes_.call(__func__, channel); }
  void setUserId(View id) override { crashes_.call(__func__, id); }
  void reportException(int32_t category, View name, View reason, View stack) override {
    crashes_.call(__func__, category, name, reason, stack);
  }
  void crashLog(CrashLevel level, View tag, View text) override {
    crashes_.call(__func__, static_cast<int32_t>(level), tag, text);
  }

 private:
  JavaPeer activity_, utility_, share_, analytics_, crashes_;
};

/// All that lives from `nativeStart` to `nativeStop`.
struct Run {
  Run(JNIEnv* env, jobject activity, std::unique_ptr<GlesCanvas> context)
      : settings(Files::instance().writablePath() + "settings"),
        host(env, activity),
        canvas(std::move(context)) {
    director->setCanvas(canvas.get());
  }
  ~Run() { settings->flush(); }

  void fit(int width, int height) {
    surface = {static_cast<float>(width), static_cast<float>(height)};
    canvas->setView(director->fit(surface), width, height);
  }

  Installed<Settings> settings;
  Installed<Host, JavaHost> host;
  std::unique_ptr<GlesCanvas> canvas;
  Installed<Director> director;
  Installed<Http, CurlHttp> http{
      [this](std::function<void()> work) { director->post(std::move(work)); }};
  Installed<Sound, MixerSound> sound;
  Installed<SoundManager> soundManager;  // a new loudspeaker is at full volume
  AppDelegate application;
  Size surface;
};
Run* running = nullptr;  // never ended by the end of the process, when Java is gone
bool stopping = false;   // with the next frame

/// The game can't be ended while it waits for the host.
void stop() {
  stopping = running && JavaPeer::isCalling();
  if (!stopping) delete std::exchange(running, nullptr);
}

TouchDispatcher& touches() { return Director::instance().touches(); }
/// Converts a pixel of the surface, which counts from the upper left.
Point toDesign(float x, float y) {
  return running ? running->director->toDesign({x, y}, running->surface) : Point{};
}

std::string text(JNIEnv* env, jstring text) { return fromJava(env, text).value_or(""); }

}  // namespace

#define NATIVE(Result, Class, name, ...)                                      \
  extern "C" JNIEXPORT Result JNICALL Java_org_kelvara_host_##Class##_##name( \
      [[maybe_unused]] JNIEnv* env, [[maybe_unused]] jobject self __VA_OPT__(, ) __VA_ARGS__)

// --- The engine

/// A stop that the host asks for within a call from the game acts with the next frame.
NATIVE(void, GameActivity, nativeStop) { stop(); }

/// False, with the reason in the log, when the game can't start.
NATIVE(jboolean, GameActivity, nativeStart, jstring resources, jstring writable, jint width,
       jint height) {
  if (stopping) stop();
  if (running) {
    log("The game runs already");
    return false;
  }
  if (width <= 0 || height <= 0) {
    log("The game can't start on a surface of {} x {}", width, height);
    return false;
  }
  Files::instance().setResourcePath(text(env, resources));
  Files::instance().setWritablePath(text(env, writable));
  auto canvas = GlesCanvas::create();
  if (!canvas) return false;
  running = new Run(env, self, std::move(canvas));
  running->director->setFrameSize({static_cast<float>(width), static_cast<float>(height)});
  running->fit(width, height);
  const bool starts = running->application.launch();
  if (!starts) delete std::exchange(running, nullptr);
  return starts;
}

/// The surface has another size now.
NATIVE(void, GameActivity, nativeResize, jint width, jint height) {
  if (running && width > 0 && height > 0) running->fit(width, height);
}

/// False once the game has ended.
NATIVE(jboolean, GameActivity, nativeFrame, jfloat seconds) {
  if (running && !stopping) running->director->frame(seconds);
  if (stopping) stop();
  return running && !running->director->hasEnded();
}

NATIVE(void, GameActivity, nativeOnPause) { Director::instance().enterBackground(); }
NATIVE(void, GameActivity, nativeOnResume) { Director::instance().enterForeground(); }
NATIVE(void, GameActivity, nativeBack) { Director::instance().pressBack(); }

// With the finger's number, in the surface's pixels from the upper left.
NATIVE(void, GameActivity, nativeTouchBegan, jint finger, jfloat x, jfloat y) {
  touches().began(toDesign(x, y), finger);
}
NATIVE(void, GameActivity, nativeTouchMoved, jint finger, jfloat x, jfloat y) {
  touches().moved(toDesign(x, y), finger);
}
NATIVE(void, GameActivity, nativeTouchEnded, jint finger, jfloat x, jfloat y) {
  touches().ended(toDesign(x, y), finger);
}
NATIVE(void, GameActivity, nativeTouchCancelled) { touches().cancelled(); }

NATIVE(void, GameActivity, nativeInsertText, jstring typed) {
  Director::instance().insertText(text(env, typed));
}
NATIVE(void, GameActivity, nativeDeleteBackward) {
  if (TextInput* input = Director::instance().textInput()) input->deleteBackward();
}

// --- The game

NATIVE(void, GameActivity, nativeSetLoginType, jstring channel) {
  nativeSetLoginType(text(env, channel));
}
NATIVE(void, GameActivity, nativeRequestPermissionCallBack) { nativeRequestPermissionCallBack(); }
NATIVE(void, GameActivity, nativeLoginCallBack, jstring uid, jstring token) {
  nativeLoginCallBack(text(env, uid), text(env, token));
}
NATIVE(void, GameActivity, nativeLogoutCallBack) { nativeLogoutCallBack(); }
NATIVE(void, GameActivity, nativeEndGame) { nativeEndGame(); }
NATIVE(void, GameActivity, nativeVerifyPurchase, jstring product, jstring order, jstring token) {
  nativeVerifyPurchase(text(env, product), text(env, order), text(env, token));
}
NATIVE(void, GameActivity, nativeCheckPurchase) { nativeCheckPurchase(); }
NATIVE(void, Share, nativeShareResult, jstring result, jint code) {
  nativeShareResult(text(env, result), code);
}

}  // namespace kelvara
