#pragma once

#include <chrono>
#include <stdexcept>
#include <string>
#include <thread>

#include <httplib.h>

// Lets the server answer this machine, in the thread that comes back. Port 0 becomes any free one. Throws when the port
// is taken.
inline std::thread Listen(httplib::Server& server, int& port) {
    const char* const thisMachine = "127.0.0.1";
    server.set_keep_alive_max_count(1);              // or stopping waits for idle connections
    server.set_socket_options([](socket_t socket) {  // the usual ones let two servers share a port
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof(yes));
    });
    const bool isBound = port == 0 ? (port = server.bind_to_any_port(thisMachine)) > 0
                                   : server.bind_to_port(thisMachine, port);
    if (!isBound) throw std::runtime_error("the port " + std::to_string(port) + " is taken");
    std::thread thread([&server] { server.listen_after_bind(); });
    while (!server.is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return thread;
}
