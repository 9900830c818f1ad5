#include "ui/localize/LocalizeKeyMgr.h"

#include "engine/platform/Log.h"
#include "net/ActionCode.h"
#include "net/ErrorCode.h"

DESCRIBE_COMPONENT(LocalizeKeyMgr, SingletonComponent<LocalizeKeyMgr>, FIELDS())

template <class E>
static void AddKeys(std::map<int32_t, std::string>& keys, const std::string& separator, const char* known) {
    const TypeInfo& codes = TypeOf<E>();
    for (const EnumMember& code : codes.members) {
        const auto number = static_cast<int32_t>(code.value);
        const std::string key = std::string(codes.name) + separator + std::string(code.name);
        if (!keys.emplace(number, key).second && Log::IsDebugBuild())
            Log::Warning(known + std::to_string(number));
    }
}

bool LocalizeKeyMgr::InitInstance() {
    const auto addActions = [&]<class... E>(E...) {
        (AddKeys<E>(actionDic, "_", "already added action.  "), ...);
    };
    const auto addErrors = [&]<class... E>(E...) {
        (AddKeys<E>(codeDic, "_err__", "already added error code.  "), ...);
    };
    addActions(ActionCode::Common(), ActionCode::Login(), ActionCode::Account(), ActionCode::Actor(),
               ActionCode::Rune(), ActionCode::Team(), ActionCode::Shop());
    addErrors(ErrorCode::Common(), ErrorCode::Login(), ErrorCode::Account(), ErrorCode::Actor(),
              ErrorCode::Rune(), ErrorCode::Item(), ErrorCode::Team(), ErrorCode::Shop(),
              ErrorCode::Battle());
    return true;
}

void LocalizeKeyMgr::ReleaseInstance() {
    actionDic.clear();
    codeDic.clear();
}

static std::string Find(const std::map<int32_t, std::string>& keys, int32_t code) {
    const auto found = keys.find(code);
    return found == keys.end() ? std::string() : found->second;
}

std::string LocalizeKeyMgr::FindActionKey(int32_t action) const { return Find(actionDic, action); }

std::string LocalizeKeyMgr::FindErrorKey(int32_t code) const { return Find(codeDic, code); }
