#pragma once

#include <string>
#include <string_view>

#include "engine/text/Json.h"
#include "GameRules.h"
#include "Player.h"
#include "net/packets/PacketBase.h"

// What a command works with besides its request.
struct Call {
    GameRules& rules;
    std::string number = {};    // of the request, see GameRules::Answer
    Player* account = nullptr;  // null for commands that anybody may send, until they open one
    std::string before = {};    // the account as it was

    Player& player() { return *account; }
    Player& Open(Player& player);  // what the command does to it from now on is kept whole, or not at all
    void Undo();
};

// Thrown by a command that does not do what it was asked. `reason` is a text key. Whatever a command
// throws, the account is put back as it was.
struct Refusal {
    std::string reason;
    std::string subreason = {};
    int32_t status = 1;
};

// The command word of a request and the function that answers it: changes the player and fills the reply.
//
//     void AccountNickname(Call& call, const CS_ChangeNickName& request, SC_ChangeNickName& reply) { ... }
//     const CommandTable loginCommands{Command::For<&AccountNickname>()};
struct Command {
    enum Access { Player, Anybody };

    std::string_view word;
    Access access;
    std::string (*answer)(Call& call, const std::string& request);

    template <auto Function> static Command For(Access access = Player) {
        return {WordOf(Function), access, &Answer<Function>};
    }
    static const Command* Find(std::string_view word);

private:
    template <class Packet, class Reply>
    static std::string_view WordOf(void (*)(Call&, const Packet&, Reply&)) {
        return Packet::word;
    }
    template <class Packet, class Reply>
    static std::string Run(void (*function)(Call&, const Packet&, Reply&), Call& call,
                           const std::string& text) {
        Packet request;
        Json::Read(text, request);
        Reply reply;
        function(call, request, reply);
        return Json::Write(reply);
    }
    template <auto Function> static std::string Answer(Call& call, const std::string& text) {
        return Run(Function, call, text);
    }
};

// The commands of one source file; known to the server from the start of the program.
class CommandTable {
public:
    CommandTable(std::initializer_list<Command> commands);
};
