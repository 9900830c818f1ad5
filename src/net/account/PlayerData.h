#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Lasting.h"
#include "engine/world/Shared.h"

// What the player has seen on this device: story dialogues and cinematics. One small file, written whole at
// every new one; a crash leaves the old file or the new one. Older versions of the file also held the guide
// messages shown, or a list for each account.
class PlayerData {
public:
    // The one record; read from the file, or made with it, at the first use.
    static Shared<PlayerData> instance();
    static void Create() { instance(); }
    static bool Exists() { return static_cast<bool>(*m_Instance); }

    void Read();
    void Save();  // on a full disk it is tried again until there is room
    static void NewSave() { instance()->Save(); }

    void AddSeenCine(int32_t id);
    bool IsInSeenCine(int32_t id) const;
    void ForgetSeenCines();              // for somebody who is new to them
    void AddGuideMsg(int32_t /*id*/) {}  // only old files list some
    bool IsInGuideMsg(int32_t id) const;

    // The list of that account, when the file had one, goes on as the player's.
    void SetAccount(const std::string& account);

private:
    using Ids = std::vector<int32_t>;

    static void SaveAgain();
    static const bool isInFrame;

    inline static Lasting<Shared<PlayerData>> m_Instance;

    std::string saveFile;
    int64_t _failedAt = 0;  // 0: all is saved
    bool _useversion2 = false;
    int32_t _version = 1;
    Shared<Ids> _playedCine = MakeShared<Ids>();  // maybe the same as one by account
    Ids _guideMsg;
    std::string _curAccount;
    std::map<std::string, Shared<Ids>> _dicPlayedCine;
};
