#include <csignal>
#include <exception>
#include <iostream>
#include <string>

#include "GameHost.h"
#include "GameRules.h"
#include "Tables.h"

int main(int count, char** arguments) {
    const bool isPrepared = count > 1 && std::string(arguments[1]) == "--prepared";
    count -= isPrepared;
    arguments += isPrepared;
    if (count < 3 || count > 4) {
        std::cerr
            << "Usage: standin-game [--prepared] TABLES ACCOUNTS [PORT]\n"
               "  --prepared  new players are some way into the game; else they begin with the prologue\n"
               "  TABLES      the folder with the design tables: content/tables\n"
               "  ACCOUNTS    the folder in which the players' accounts and the store's orders are kept\n";
        return 2;
    }
    // All threads leave the signals to the wait below.
    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr);
    try {
        const Tables tables(arguments[1]);
        GameRules rules(tables, arguments[2]);
        rules.newAccounts = isPrepared ? NewAccount::Prepared : NewAccount::Fresh;
        const GameHost host(rules, count == 4 ? std::stoi(arguments[3]) : GameHost::usualPort);
        std::cout << "Playing at " << host.Address() << std::endl;
        int signal = 0;
        sigwait(&ends, &signal);
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "standin-game: " << error.what() << "\n";
        return 1;
    }
}
