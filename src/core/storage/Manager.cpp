#include "core/storage/Manager.h"

#include <array>
#include <memory>

#include "core/storage/Account.h"
#include "core/storage/Battle.h"
#include "core/storage/Chat.h"
#include "core/storage/GameOption.h"
#include "core/storage/LeaderSkill.h"
#include "core/storage/PlayInfo.h"
#include "core/storage/PopupPackage.h"
#include "core/storage/Push.h"
#include "core/storage/SkillMacro.h"
#include "core/storage/Sound.h"

namespace DataStorage {
namespace {

using Storages = std::array<std::unique_ptr<IDataStorage>, static_cast<size_t>(DataStorageType::End)>;

const Storages& TheStorages() {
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
