#pragma once
#include <fmt/format.h>
#include <httplib.h>
#include <thread>
#include "host/small/http.h"

/// A real server on the loopback address, with the small host online. Its handlers run on threads of their own.
class WebServer {
 public:
  explicit WebServer(httplib::Server::Handler handler) {
    server_.new_task_queue = [] { return new httplib::ThreadPool(2); };
    server_.Get(".*", std::move(handler));
    port_ = server_.bind_to_any_port("127.0.0.1");
    REQUIRE(port_ > 0);
    thread_ = std::thread([this] { server_.listen_after_bind(); });
    while (!server_.is_running()) std::this_thread::yield();  // stop() does nothing before that
    host::small::http.isOnline = true;
  }
  ~WebServer() {
    server_.stop();
    thread_.join();
  }

  std::string Address(std::string_view path) const { return fmt::format("http://127.0.0.1:{}{}", port_, path); }

 private:
  httplib::Server server_;
  int port_;
  std::thread thread_;
};
