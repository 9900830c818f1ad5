#include "battle/flow/BattleFinishType.h"

namespace {

constexpr std::pair<BattleFinishType, QWPlayResult> results[] = {
    {BattleFinishType::Win, QWPlayResult::Win},
    {BattleFinishType::Lose, QWPlayResult::Lose},
    {BattleFinishType::TimeOver, QWPlayResult::Timeout},
    {BattleFinishType::Cancel, QWPlayResult::Cancel},
    {BattleFinishType::Disconnect, QWPlayResult::Disconnect},
    {BattleFinishType::Wipeout, QWPlayResult::Wipeout},
};

}  // namespace

QWPlayResult ToPlayResult(BattleFinishType type) {
    for (const auto& [ours, theirs] : results)
        if (ours == type) return theirs;
    return QWPlayResult::PlayResult_None;
}

BattleFinishType ToFinishType(QWPlayResult result) {
    for (const auto& [ours, theirs] : results)
        if (theirs == result) return ours;
    return BattleFinishType::None;
}
