/*
 * Keeps the ids of what was seen in memory and in one small binary file. The first instance() call
 * reads the file or writes a new one; after that a new id goes into the list and straight on to
 * Save. A failed write is noted in _failedAt, and SaveAgain repeats it at the end of a frame.
 * SaveReader and the Append overloads mirror each other, so a change of format has to be made in
 * both.
 */
#include "net/account/PlayerData.h"

#include <algorithm>
#include <cstring>
#include <string_view>

#include "data/GameDB.h"
#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

namespace {

// Reads the file's values one after the other. What lies past its end reads as nothing, so that no damaged
// length can lead anywhere.
class SaveReader {
public:
    // Only a view: the string given here must outlive the reader.
    explicit SaveReader(std::string_view bytes) : bytes(bytes) {}

    int32_t Integer() {
        uint32_t value = 0;
        if (bytes.size() < 4) return End<int32_t>();
        // The file has the lowest byte first, so the loop starts at the last: 01 02 00 00 gives
        // 513. The cast to uint8_t keeps bytes from 0x80 on from being sign-extended.
        for (int i = 3; i >= 0; --i) value = value << 8 | static_cast<uint8_t>(bytes[static_cast<size_t>(i)]);
        bytes.remove_prefix(4);
        return static_cast<int32_t>(value);
    }
    // A count of things of at least 4 bytes each.
    int32_t Count() {
        const int32_t count = Integer();
        if (count <= 0) return 0;
        // Caps the count by what the remaining bytes could hold, before memory is taken for it:
        // with 10 bytes left, a count of 5 becomes 2 and marks the damage.
        const auto possible = static_cast<int32_t>(std::min<size_t>(bytes.size() / 4, INT32_MAX));
        isDamaged |= count > possible;
        return std::min(count, possible);
    }
    std::vector<int32_t> Integers() {
        std::vector<int32_t> values(static_cast<size_t>(Count()));
        for (int32_t& value : values) value = Integer();
        return values;
    }
    std::string Text() {
        size_t length = 0;
        for (int shift = 0;; shift += 7) {
            // At most five parts of 7 bits; a sixth, or the end of the data, means damage.
            if (bytes.empty() || shift > 28) return End<std::string>();
            const auto part = static_cast<uint8_t>(bytes.front());
            bytes.remove_prefix(1);
            length |= size_t{part & 0x7fu} << shift;
            if (part < 0x80) break;
        }
        if (length > bytes.size()) return End<std::string>();
        const std::string text(bytes.substr(0, length));
        bytes.remove_prefix(length);
        return text;
    }

    bool isDamaged = false;

private:
    template <class Nothing> Nothing End() {
        isDamaged = true;
        // With the rest dropped, later reads yield nothing as well, instead of values from a wrong
        // position.
        bytes = {};
        return {};
    }

    std::string_view bytes;
};

void Append(std::string& bytes, int32_t value) {
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(static_cast<uint32_t>(value) >> shift & 0xff);
}

void Append(std::string& bytes, const std::vector<int32_t>& values) {
    Append(bytes, static_cast<int32_t>(values.size()));
    for (const int32_t value : values) Append(bytes, value);
}

void Append(std::string& bytes, std::string_view text) {
    size_t length = text.size();
    // Seven bits per byte, lowest first, with the top bit set while more follow: 300 becomes AC
    // 02, which Text() joins again as 44 + 2 * 128.
    for (; length >= 0x80; length >>= 7) bytes += static_cast<char>(length | 0x80);
    bytes += static_cast<char>(length);
    bytes += text;
}

void LogInDebug(const std::string& text) {
    if (Log::IsDebugBuild()) Log::Info("--tavi : PlayerData : " + text);
}

}  // namespace

Shared<PlayerData> PlayerData::instance() {
    if (*m_Instance) return *m_Instance;
    // Stored before it is filled, so that a call of instance() in the meantime finds this record
    // and makes no second one.
    const Shared<PlayerData> data = *m_Instance = MakeShared<PlayerData>();
    data->saveFile = Files::DataFolder() + "/save.bin";
    LogInDebug("savefile : " + data->saveFile);
    if (Files::Exists(data->saveFile))
        data->Read();
    else
        data->Save();
    GameDB::isDialogueShown = [](int32_t id) { return instance()->IsInGuideMsg(id); };
    return data;
}

void PlayerData::Read() {
    LogInDebug("Read file : " + saveFile);
    const std::string bytes = Files::Read(saveFile).value_or("");
    SaveReader file(bytes);
    const int32_t version = file.Integer();
    *_playedCine = file.Integers();
    _guideMsg.clear();
    _dicPlayedCine.clear();
    if (version == 2) _guideMsg = file.Integers();
    if (version == 3) {
        for (int32_t left = file.Count(); left > 0 && !file.isDamaged; --left) {
            const std::string account = file.Text();
            // The ids are read even for an account that is there already, which keeps the position
            // in the file right; the first list wins.
            _dicPlayedCine.try_emplace(account, MakeShared<Ids>(file.Integers()));
        }
    }
    if (file.isDamaged)
        Log::Error("the file \"" + saveFile + "\" is damaged; what can be read of it is kept");
    LogInDebug(FormatText("Read : ver : {0}, count : {1}", version, _playedCine->size()));
}

void PlayerData::Save() {
    LogInDebug("Wrirte file : " + saveFile);
    std::string bytes;
    Append(bytes, _version);
    Append(bytes, *_playedCine);
    if (_version == 2) Append(bytes, _guideMsg);
    if (_useversion2) {
        Append(bytes, static_cast<int32_t>(_dicPlayedCine.size()));
        for (const auto& [account, ids] : _dicPlayedCine) {
            Append(bytes, account);
            Append(bytes, *ids);
        }
    }
    // The rest of a longer file stays behind the new content.
    const std::string old = Files::Read(saveFile).value_or("");
    // With version 1, Read stops after the first list and does not look at these bytes.
    if (old.size() > bytes.size()) bytes += old.substr(bytes.size());
    _failedAt = Files::Write(saveFile, bytes) ? 0 : Time::MonotonicTicks();
    LogInDebug(FormatText("Write : ver : {0}, count : {1}", _version, _playedCine->size()));
}

void PlayerData::SaveAgain() {
    const Shared<PlayerData>& data = *m_Instance;
    // Does not create the record. A new failure in Save sets _failedAt afresh, so these tries stay
    // at least a second apart.
    if (data && data->_failedAt != 0 && Time::MonotonicTicks() - data->_failedAt >= Time::ticksPerSecond)
        data->Save();
}
// Initialising this constant is what registers SaveAgain for the end of the frame.
const bool PlayerData::isInFrame = Engine::OnPhase(Phase::EndOfFrame, &SaveAgain);

void PlayerData::AddSeenCine(int32_t id) {
    if (IsInSeenCine(id)) return;
    _playedCine->push_back(id);
    Save();
}

bool PlayerData::IsInSeenCine(int32_t id) const { return std::ranges::count(*_playedCine, id) > 0; }

void PlayerData::ForgetSeenCines() {
    // A new list and not clear(): the old one may also belong to an account in _dicPlayedCine,
    // which keeps its ids.
    _playedCine = MakeShared<Ids>();
    Save();
}

bool PlayerData::IsInGuideMsg(int32_t id) const { return std::ranges::count(_guideMsg, id) > 0; }

void PlayerData::SetAccount(const std::string& account) {
    _curAccount = account;
    if (account.empty()) return;
    const auto found = _dicPlayedCine.find(account);
    if (found != _dicPlayedCine.end())
        _playedCine = found->second;
    else if (_useversion2)
        _playedCine = _dicPlayedCine[account] = MakeShared<Ids>();
}
