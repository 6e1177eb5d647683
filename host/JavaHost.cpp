// The game inside a Java application. The application's classes, in the package org.kelvara.host,
// are GameActivity with the native methods, and Utility, Share, Analytics and CrashReport with
// static ones; tests/host/java has a minimal version of them. All calls, in both directions, are
// made on one thread. An OpenGL ES 2 context for the surface must be current there from
// `nativeStart` to the end of the game.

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

JavaVM* java = nullptr;

/// The environment of the calling thread; null on a thread of our own.
JNIEnv* environment() {
  void* env = nullptr;
  java->GetEnv(&env, JNI_VERSION_1_6);
  return static_cast<JNIEnv*>(env);
}

using Text = std::optional<std::string>;  // Java's may be null

// JNI's own texts aren't real UTF-8: NUL and all characters outside the basic plane differ.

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

/// A Java object, or a Java class with static methods.
class JavaPeer {
 public:
  explicit JavaPeer(const char* className) : isClass_(true) {
    const jclass found = environment()->FindClass(className);
    if (const Text failure = takeFailure(environment()))
      log("{}: no such class: {}", className, *failure);
    else
      peer_ = environment()->NewGlobalRef(found);
  }
  explicit JavaPeer(jobject object) : peer_(environment()->NewGlobalRef(object)) {}
  ~JavaPeer() { environment()->DeleteGlobalRef(peer_); }
  JavaPeer(const JavaPeer&) = delete;
  JavaPeer& operator=(const JavaPeer&) = delete;

  /// The signature follows from the types. A method that is missing or throws gives an empty
  /// result.
  template <class Result = std::monostate, class... Args>
  Result call(const char* name, const Args&... args) const {
    constexpr int kReferences = 64;
    JNIEnv* env = environment();
    if (!env || !peer_ || env->PushLocalFrame(kReferences) != 0) return {};
    const std::string signature =
        (std::string("(") + ... + kSignature<Args>)+")" + kSignature<Result>;
    const jmethodID method =
        isClass_ ? env->GetStaticMethodID(static_cast<jclass>(peer_), name, signature.c_str())
                 : env->GetMethodID(env->GetObjectClass(peer_), name, signature.c_str());
    ++calls_;
    Result result = method ? invoke<Result>(env, method, toJava(env, args)...) : Result{};
    --calls_;
    if (const Text failure = takeFailure(env)) {
      log("the host's {}{} {}: {}", name, signature, method ? "has failed" : "is missing",
          *failure);
      result = {};
    }
    env->PopLocalFrame(nullptr);
    return result;
  }

  /// Whether the game is waiting for a method of the host to return.
  static bool isCalling() { return calls_ > 0; }

 private:
  template <class Result>
  Result invoke(JNIEnv* env, jmethodID method, auto... args) const {
    const auto as = [&](auto ofClass, auto ofObject) {
      return isClass_ ? (env->*ofClass)(static_cast<jclass>(peer_), method, args...)
                      : (env->*ofObject)(peer_, method, args...);
    };
    if constexpr (std::is_same_v<Result, Text>) {
      const jobject text = as(&JNIEnv::CallStaticObjectMethod, &JNIEnv::CallObjectMethod);
      return env->ExceptionCheck() ? Text() : fromJava(env, text);
    } else if constexpr (std::is_same_v<Result, int32_t>) {
      return as(&JNIEnv::CallStaticIntMethod, &JNIEnv::CallIntMethod);
    } else {
      as(&JNIEnv::CallStaticVoidMethod, &JNIEnv::CallVoidMethod);
      return {};
    }
  }

  /// What was thrown since the last call, as a text.
  static Text takeFailure(JNIEnv* env) {
    const jthrowable thrown = env->ExceptionOccurred();
    if (!thrown) return {};
    env->ExceptionClear();
    const jmethodID toString =
        env->GetMethodID(env->GetObjectClass(thrown), "toString", "()Ljava/lang/String;");
    const jobject words = env->CallObjectMethod(thrown, toString);
    const Text text = env->ExceptionCheck() ? Text() : fromJava(env, words);
    env->ExceptionClear();
    return text.value_or("");
  }

  static inline int calls_ = 0;
  bool isClass_ = false;
  jobject peer_ = nullptr;
};

/// Also hands each line to the host, since a phone throws the standard error stream away.
class JavaLog : public Log {
 public:
  void write(std::string_view line) override {
    if (isHanding_) return;  // the call below logs when the host lacks the method
    Log::write(line);
    isHanding_ = true;
    utility_.call("log", line);
    isHanding_ = false;
  }

 private:
  JavaPeer utility_{"org/kelvara/host/Utility"};
  bool isHanding_ = false;
};

class JavaHost : public Host {
  using View = std::string_view;

 public:
  explicit JavaHost(jobject activity) : activity_(activity) {}

  // Each calls the Java method of the same name, unless it gives another.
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
  void openKeyboard(Keyboard kind) override {
    activity_.call(__func__, static_cast<int32_t>(kind));
  }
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
  const JavaPeer activity_, utility_{"org/kelvara/host/Utility"}, share_{"org/kelvara/host/Share"},
      analytics_{"org/kelvara/host/Analytics"}, crashes_{"org/kelvara/host/CrashReport"};
};

/// Everything that lives from `nativeStart` to the end of the game.
struct Run {
  Run(jobject activity, std::unique_ptr<GlesCanvas> context, const std::string& resources)
      : settings(Files::instance().writablePath() + "settings"),
        host(activity),
        canvas(std::move(context)),
        http([this](std::function<void()> work) { director->post(std::move(work)); },
             Files::instance().resolve(resources + "/certificates.pem")) {
    director->setCanvas(canvas.get());
  }
  ~Run() { settings->flush(); }

  void fit(int width, int height) {
    surface = {static_cast<float>(width), static_cast<float>(height)};
    director->setFrameSize(surface);
    canvas->setView(director->visibleArea(), width, height);
  }

  Installed<Settings> settings;
  Installed<Host, JavaHost> host;
  std::unique_ptr<GlesCanvas> canvas;
  Installed<Director> director;
  Installed<Http, CurlHttp> http;
  Installed<Sound, MixerSound> sound;
  Installed<SoundManager> soundManager;  // a new one sets the volume of the new `sound`
  AppDelegate application;
  Size surface;
};
Run* running = nullptr;  // not destroyed when the process ends: Java is gone by then
bool stopping = false;   // with the next frame

/// A game that is waiting for the host can't be destroyed yet.
void stop() {
  stopping = running && JavaPeer::isCalling();
  if (!stopping) delete std::exchange(running, nullptr);
}

TouchDispatcher& touches() { return Director::instance().touches(); }
/// Converts a pixel position on the surface, measured from its upper left corner.
Point toDesign(float x, float y) {
  return running ? running->director->toDesign({x, y}, running->surface) : Point{};
}

std::string text(JNIEnv* env, jstring text) { return fromJava(env, text).value_or(""); }

}  // namespace

#define NATIVE(Result, Class, name, ...)                                      \
  extern "C" JNIEXPORT Result JNICALL Java_org_kelvara_host_##Class##_##name( \
      [[maybe_unused]] JNIEnv* env, [[maybe_unused]] jobject self __VA_OPT__(, ) __VA_ARGS__)

extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* vm, void*) {
  java = vm;
  Log::install(new JavaLog);  // for as long as the process lives
  return JNI_VERSION_1_6;
}

// --- The engine

/// Within a call from the game, it takes effect with the next frame.
NATIVE(void, GameActivity, nativeStop) { stop(); }

/// False, with the reason in the log, when the game can't start.
NATIVE(jboolean, GameActivity, nativeStart, jstring resources, jstring writable, jint width,
       jint height) {
  // A process may outlive its game.
  if (stopping || (running && running->director->isEnding())) stop();
  if (running) {
    log("The game is already running");
    return false;
  }
  if (width <= 0 || height <= 0) {
    log("The game can't start on a surface of {} x {}", width, height);
    return false;
  }
  const std::string shipped = text(env, resources);
  Files::instance().setResourcePath(shipped);
  Files::instance().setWritablePath(text(env, writable));
  auto canvas = GlesCanvas::create();
  if (!canvas) return false;
  running = new Run(self, std::move(canvas), shipped);
  running->fit(width, height);
  const bool starts = running->application.launch();
  if (!starts) delete std::exchange(running, nullptr);
  return starts;
}

/// The surface has another size now.
NATIVE(void, GameActivity, nativeResize, jint width, jint height) {
  if (running && width > 0 && height > 0) running->fit(width, height);
}

/// The system has taken the context away, and a new one is current. The game goes on where it was.
NATIVE(void, GameActivity, nativeNewContext) {
  if (running) running->canvas->renew();
}

/// Does nothing within a call from the game. False once the game has ended; `nativeStop` isn't
/// needed then.
NATIVE(jboolean, GameActivity, nativeFrame, jfloat seconds) {
  if (JavaPeer::isCalling()) return running && !stopping;
  if (running && !stopping) running->director->frame(seconds);
  if (stopping || (running && running->director->hasEnded())) stop();
  return running != nullptr;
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
