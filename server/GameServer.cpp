#include "server/GameServer.h"

#include <httplib.h>

#include "base/Encoding.h"
#include "base/Files.h"
#include "base/Json.h"
#include "base/Log.h"
#include "base/Lookup.h"
#include "config/TablesLock.h"
#include "net/messages/MainMessages.h"
#include "server/Battles.h"
#include "server/Blessings.h"
#include "server/TimedEvents.h"
#include "server/answers/AgentAnswers.h"

namespace kelvara {

namespace {

constexpr size_t kRemembered = 1000;  // requests, and replies

/// Whether the request brings credentials. All others need the login value that a login returned.
bool logsIn(const RequestHeader& header) {
  return header.typeId == MessageLogin::typeId || header.typeId == MessageCreateAccount::typeId;
}

std::string refusal(int32_t result) { return replyPackage(MessageReturn{}, result); }

std::optional<AccountBook> readBook(const std::string& file) {
  auto package = SocketPackageIn::ofFile(Files::instance().read(file).value_or(""));
  AccountBook book;
  // Leftover bytes mean that a record was written with other members.
  const bool isWhole = parse(book, package) && package.left() == 0;
  return isWhole ? std::optional(std::move(book)) : std::nullopt;
}

}  // namespace

GameServer::GameServer(int port) : http_(std::make_unique<httplib::Server>()) {
  http_->set_keep_alive_max_count(1);  // or it would wait for further requests when it stops
  // By default it would share the port, and so the requests, with any other server of its kind.
  http_->set_socket_options([](int socket) {
    const int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  });
  addRoutes();

  const std::string host = "127.0.0.1";
  if (port == 0)
    port = http_->bind_to_any_port(host);
  else if (!http_->bind_to_port(host, port))
    port = -1;
  if (port < 0) return;
  url_ = "http://" + host + ":" + std::to_string(port);
  thread_ = std::thread([this] { http_->listen_after_bind(); });
  while (!http_->is_running()) std::this_thread::yield();  // before that it can't be stopped
}

GameServer::~GameServer() {
  if (!isOpen()) return;
  setHeld(false);
  http_->stop();
  thread_.join();
  if (!isKept_) keep();  // there may be space on the disk again
}

void GameServer::addRoutes() {
  http_->Get(UpdateFileList::path, [this](const auto&, httplib::Response& response) {
    response.set_content(patchList(), "application/json");
  });
  http_->Get("/files/(.+)", [this](const httplib::Request& request, httplib::Response& response) {
    const std::lock_guard lock(lock_);
    const auto file = world_.patches.find(request.matches[1]);
    if (file == world_.patches.end())
      response.status = 404;
    else
      response.set_content(file->second, "application/octet-stream");
  });
  http_->Get(RealNameQuery::path, [this](const auto& request, httplib::Response& response) {
    const std::lock_guard lock(lock_);
    const bool needed =
        needsRealName(world_, std::atoi(request.get_param_value("accountId").c_str()));
    response.set_content(needed ? RealNameQuery::needed : "1", "text/plain");
  });
  for (const AgentRoute& route : agentRoutes())
    http_->Post(route.path, [this, route](const auto& request, httplib::Response& response) {
      const std::scoped_lock lock(lock_, tablesLock());
      const std::optional<std::string> body = route.run(world_, request.body);
      keep();
      if (body)
        response.set_content(*body, "text/plain");
      else
        response.status = 400;
    });
  http_->Post("/Game/GameEntry", [this](const auto& request, httplib::Response& response) {
    onPackage(request, response);
  });
}

void GameServer::keepIn(std::string file, Report report) {
  const std::lock_guard lock(lock_);
  file_ = std::move(file);
  report_ = std::move(report);
  if (std::optional<AccountBook> book = readBook(file_)) {
    world_.book = std::move(*book);
  } else if (Files::instance().exists(file_)) {
    report_(file_ + " can't be read, so its players are missing. " +
            (setAside(file_) ? "It is kept as *.broken. " : ""));
  }
  keep();  // so that a file that can't be written is reported at once
}

void GameServer::keep() {
  if (file_.empty()) return;
  parkPlayer(world_);
  SocketPackage package;
  create(world_.book, package);
  if (package.bytes() == kept_) return;
  const bool wasKept =
      std::exchange(isKept_, package.isSound() && saveFile(file_, package.bytes()));
  if (isKept_)
    kept_ = package.bytes();
  else if (wasKept)
    report_(file_ + " can't be written, so what you do now won't be kept. ");
}

void GameServer::setServers(std::vector<Server> servers) {
  const std::lock_guard lock(lock_);
  servers_ = std::move(servers);
}

void GameServer::failNext(Fault fault) {
  const std::lock_guard lock(lock_);
  fault_ = fault;
}

void GameServer::refuseNext(int32_t result) {
  const std::lock_guard lock(lock_);
  refusal_ = result;
}

void GameServer::setHeld(bool held) {
  const std::lock_guard lock(lock_);
  held_ = held;
  released_.notify_all();
}

std::vector<std::string> GameServer::received() const {
  const std::lock_guard lock(lock_);
  return received_;
}

std::string GameServer::patchList() const {
  const std::lock_guard lock(lock_);
  UpdateFileList list{world_.version, url_ + "/files", {}, servers_};
  for (Server& server : list.servers)
    if (server.url.empty()) server.url = url_;
  for (const auto& [path, bytes] : world_.patches)
    list.files.push_back({path, md5_encode(bytes), static_cast<uint32_t>(bytes.size())});
  return createToJson(list);
}

void GameServer::onPackage(const httplib::Request& request, httplib::Response& response) {
  std::unique_lock lock(lock_);
  std::string package;
  try {
    package = reply(base64_decode(request.body));
  } catch (const std::invalid_argument&) {  // not Base64: refused below, like any broken package
  }
  keep();
  const Fault fault = std::exchange(fault_, Fault::None);
  released_.wait(lock, [this] { return !held_; });

  const char* const type = "text/plain";
  if (package.empty())
    response.status = 400;
  else if (fault == Fault::Status500)
    response.status = 500;
  else if (fault == Fault::Garbage)
    response.set_content("a gateway's page in place of a package", type);
  else if (fault == Fault::WrongClass)
    response.set_content(base64_encode(replyPackage(ErrorLogResponse{})), type);
  else if (fault == Fault::Dropped)
    response.set_content_provider(package.size(), type,
                                  [](size_t, size_t, httplib::DataSink&) { return false; });
  else
    response.set_content(base64_encode(package), type);
}

std::string GameServer::reply(const std::string& package) {
  if (received_.size() == kRemembered) received_.erase(received_.begin());
  received_.push_back(package);
  SocketPackageIn in(package);
  const std::optional<RequestHeader> header = parseRequestHeader(in);
  if (!header) return {};
  // A login restarts the numbering, so later requests may look like earlier ones.
  if (header->typeId == MessageLogin::typeId) answered_.clear();
  if (header->typeId == MessageLogin::typeId || header->serial == 0) return carryOut(*header, in);
  // A numbered request that is sent again, since no reply came, is not carried out twice.
  if (const Answered* known = findBy(answered_, &Answered::request, package)) return known->reply;
  if (answered_.size() == kRemembered) answered_.erase(answered_.begin());
  answered_.push_back({package, carryOut(*header, in)});
  return answered_.back().reply;
}

std::string GameServer::carryOut(const RequestHeader& header, SocketPackageIn& fields) {
  if (refusal_ != 0) return refusal(std::exchange(refusal_, 0));
  if (!logsIn(header) && header.loginValue != world_.player.loginValue)
    return refusal("E_UNLOGIN"_code);
  const AnswerRow* answer = Answers::find(header.typeId);
  if (!answer) {
    log("request {}: no such answer", header.typeId);
    return {};
  }
  const std::lock_guard tables(tablesLock());
  regenerate(world_);
  renewBlessings(world_);
  Role before = world_.role();
  StoredStates statesBefore = world_.saveStates();
  try {
    std::string package = answer->run(world_, fields);
    if (!package.empty()) countDeed(world_, header.typeId);
    return package;
  } catch (const Refusal& refused) {
    // A refusal can't report changes, such as a payment or a new day, so they are undone.
    const auto battle = world_.state<RunningBattle>();  // stays ended, even by a false result
    world_.role() = std::move(before);
    world_.loadStates(std::move(statesBefore));
    world_.state<RunningBattle>() = battle;
    return refusal(refused.result);
  }
}

}  // namespace kelvara
