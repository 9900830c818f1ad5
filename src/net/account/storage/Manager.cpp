/*
 * Holds one object of each storage class and passes Init and Reset on to all of them, in the order
 * of the list. The objects are made together at the first use and live until the program ends.
 */
#include "net/account/storage/Manager.h"

#include <array>
#include <memory>

#include "net/account/storage/Account.h"
#include "net/account/storage/Battle.h"
#include "net/account/storage/Chat.h"
#include "net/account/storage/GameOption.h"
#include "net/account/storage/LeaderSkill.h"
#include "net/account/storage/PlayInfo.h"
#include "net/account/storage/PopupPackage.h"
#include "net/account/storage/Push.h"
#include "net/account/storage/SkillMacro.h"
#include "net/account/storage/Sound.h"

namespace DataStorage {
namespace {

using Storages = std::array<std::unique_ptr<IDataStorage>, static_cast<size_t>(DataStorageType::End)>;

const Storages& TheStorages() {
    // A value added before End needs its object here too: std::array fills missing places with
    // null pointers, which the loops in Init and Reset would follow.
    static const Storages storages = {std::make_unique<Account>(),    std::make_unique<GameOption>(),
                                      std::make_unique<Sound>(),      std::make_unique<PlayInfo>(),
                                      std::make_unique<SkillMacro>(), std::make_unique<PopupPackage>(),
                                      std::make_unique<Chat>(),       std::make_unique<Push>(),
                                      std::make_unique<Battle>(),     std::make_unique<LeaderSkill>()};
    return storages;
}

}  // namespace

void Manager::Init() {
    for (const auto& storage : TheStorages()) storage->Load();
}

void Manager::Reset() {
    for (const auto& storage : TheStorages()) storage->Reset();
}

}  // namespace DataStorage
