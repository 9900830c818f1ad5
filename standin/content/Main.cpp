#include <csignal>
#include <exception>
#include <iostream>
#include <string>

#include "ContentServer.h"

int main(int count, char** arguments) {
    if (count < 2 || count > 3) {
        std::cerr << "Usage: standin-content FOLDER [PORT]\n";
        return 2;
    }
    // All threads leave the signals to the wait below.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        const ContentServer server(arguments[1],
                                   count == 3 ? std::stoi(arguments[2]) : ContentServer::usualPort);
        std::cout << "Serving " << arguments[1] << " at " << server.Address() << std::endl;
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "standin-content: " << error.what() << "\n";
        return 1;
    }
}
