#include "host/DesktopHost.h"

#include <SDL.h>
#include <sodium.h>

#include "app/Native.h"
#include "base/Encoding.h"
#include "base/Files.h"
#include "base/Http.h"
#include "base/Json.h"
#include "base/Log.h"
#include "engine/Director.h"
#include "server/answers/AgentAnswers.h"

namespace kelvara {

namespace {

constexpr size_t kNonce = crypto_secretbox_NONCEBYTES, kSeal = crypto_secretbox_MACBYTES;

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

std::string random(size_t size) {
  std::string text(size, '\0');
  randombytes_buf(text.data(), size);
  return text;
}

}  // namespace

DesktopHost::DesktopHost(const std::string& keyFile) {
  if (sodium_init() < 0) {
    log("libsodium can't start, so passwords won't be saved");
    return;
  }
  key_ = Files::instance().read(keyFile).value_or("");
  if (key_.size() != crypto_secretbox_KEYBYTES) {
    if (setAside(keyFile)) log("{} isn't a valid key, kept as .broken", keyFile);
    key_ = random(crypto_secretbox_KEYBYTES);
    if (!saveFile(keyFile, key_)) {
      log("{}: the key can't be saved, so passwords won't be either", keyFile);
      key_.clear();  // what it sealed could never be opened
      return;
    }
  }
  std::string id(16, '\0');
  constexpr std::string_view kPurpose = "device id";
  crypto_generichash(bytes(id), id.size(), bytes(kPurpose), kPurpose.size(), bytes(key_),
                     key_.size());
  for (const char part : id) deviceId_ += fmt::format("{:02x}", static_cast<uint8_t>(part));
}

void DesktopHost::requestPermission() {
  Director::instance().post(nativeRequestPermissionCallBack);
}

void DesktopHost::purchase(const Payment& payment) {
  Http::instance().send({.method = HttpRequest::Method::Post,
                         .url = payment.agentUrl + PaidOrder::path,
                         .body = createToJson(PaidOrder{payment.orderId})},
                        [](const HttpResponse&) { nativeCheckPurchase(); });
}

void DesktopHost::copyTextToClipboard(std::string_view text) {
  SDL_SetClipboardText(std::string(text).c_str());
}

void DesktopHost::share(std::string_view, std::string_view text, std::string_view,
                        std::string_view link) {
  const bool isCopied = SDL_SetClipboardText(fmt::format("{} {}", text, link).c_str()) == 0;
  Director::instance().post([isCopied] { nativeShareResult("clipboard", isCopied ? kShared : 0); });
}

void DesktopHost::openUrl(std::string_view address) {
  const bool web = address.starts_with("https://") || address.starts_with("http://");
  if (!web || SDL_OpenURL(std::string(address).c_str()) != 0) log("Not opened: {}", address);
}

void DesktopHost::exit() { Director::instance().end(); }

std::optional<std::string> DesktopHost::protect(std::string_view secret) {
  if (key_.empty()) return {};
  std::string box = random(kNonce) + std::string(secret.size() + kSeal, '\0');
  crypto_secretbox_easy(bytes(box) + kNonce, bytes(secret), secret.size(), bytes(box), bytes(key_));
  return base64_encode(box);
}

std::optional<std::string> DesktopHost::unprotect(std::string_view text) {
  std::string box;
  try {
    box = base64_decode(text);
  } catch (const std::exception&) {
    return {};
  }
  if (key_.empty() || box.size() < kNonce + kSeal) return {};
  std::string secret(box.size() - kNonce - kSeal, '\0');
  const bool sound = crypto_secretbox_open_easy(bytes(secret), bytes(box) + kNonce,
                                                box.size() - kNonce, bytes(box), bytes(key_)) == 0;
  return sound ? std::optional(secret) : std::nullopt;
}

}  // namespace kelvara
