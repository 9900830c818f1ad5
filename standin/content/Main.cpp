#include <csignal>
#include <exception>
#include <iostream>
#include <string>

#include "ContentServer.h"

int main(int count, char** arguments) {
    if (count < 2 || count > 4) {
        std::cerr << "Usage: standin-content FOLDER [PORT [ADDRESS_OF_THE_GAME_SERVER]]\n";
        return 2;
    }
    // All threads leave the signals to the wait below.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        ContentServer server(arguments[1], count > 2 ? std::stoi(arguments[2]) : ContentServer::usualPort);
        if (count > 3) server.SetGameServer(arguments[3]);
        std::cout << "Serving " << arguments[1] << " at " << server.Address() << std::endl;
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "standin-content: " << error.what() << "\n";
        return 1;
    }
}
