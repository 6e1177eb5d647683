#pragma once

#include <condition_variable>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "net/AgentForms.h"
#include "server/Answers.h"

namespace httplib {
class Server;
struct Request;
struct Response;
}  // namespace httplib

namespace kelvara {

/// A small game server inside this process, which only this machine can reach. It answers the game
/// requests that `Answers` lists, any other with status 400, and can be told to fail.
class GameServer {
 public:
  /// Port 0 is any free one.
  explicit GameServer(int port = 0);
  ~GameServer();
  GameServer(const GameServer&) = delete;
  GameServer& operator=(const GameServer&) = delete;

  /// False when the port is taken.
  bool isOpen() const { return thread_.joinable(); }
  /// The address of the agent, the account and the game server alike.
  const std::string& url() const { return url_; }

  /// Reads the accounts and their players from that file, and keeps it up to date from now on. When
  /// that fails, `report` is called with a message for the player, on any thread.
  using Report = std::function<void(const std::string& trouble)>;
  void keepIn(std::string file, Report report);
  /// The servers that the patch list offers. One without an address is this one.
  void setServers(std::vector<Server> servers);

  /// What happens to the reply to the next game request. The request itself is still carried out.
  enum class Fault { None, Dropped, Status500, Garbage, WrongClass };
  void failNext(Fault fault);
  /// Answers the next game request with this result code instead of carrying it out.
  void refuseNext(int32_t result);
  /// Holds back all replies to game requests until it is called with false.
  void setHeld(bool held);

  /// Calls `work` with the server's state, while no request is being answered.
  template <class Work>
  auto with(Work work) {
    const std::lock_guard lock(lock_);
    return work(world_);
  }
  /// The packages of the latest game requests, as they came.
  std::vector<std::string> received() const;

 private:
  struct Answered {
    std::string request, reply;
  };

  void addRoutes();
  std::string patchList() const;
  void keep();
  void onPackage(const httplib::Request& request, httplib::Response& response);
  /// The reply package to a request package; empty for one that is broken or has no answer here.
  std::string reply(const std::string& package);
  std::string carryOut(const RequestHeader& header, SocketPackageIn& fields);

  std::string url_;
  mutable std::mutex lock_;
  std::condition_variable released_;
  GameWorld world_;
  std::vector<Server> servers_ = {{1, ServerState::Recommended, "Harbour", "", "harbour"}};
  std::string file_, kept_;  // the file's path, and what it now contains
  Report report_;
  bool isKept_ = true;
  std::vector<std::string> received_;  // the latest requests
  std::vector<Answered> answered_;     // the latest replies, in case a request is repeated
  Fault fault_ = Fault::None;
  int32_t refusal_ = 0;
  bool held_ = false;

  std::unique_ptr<httplib::Server> http_;
  std::thread thread_;
};

}  // namespace kelvara
