#pragma once

#include <map>
#include <string>

#include "core/managers/SingletonComponent.h"

// The text keys of questions and refusals, by the codes of ActionCode and ErrorCode; empty for an unknown
// one.
class LocalizeKeyMgr : public SingletonComponent<LocalizeKeyMgr> {
    DESCRIBED_COMPONENT
public:
    std::string FindActionKey(int32_t action) const;
    std::string FindErrorKey(int32_t code) const;
    template <class E> std::string FindActionKey(E action) const {
        return FindActionKey(static_cast<int32_t>(action));
    }
    template <class E> std::string FindErrorKey(E code) const {
        return FindErrorKey(static_cast<int32_t>(code));
    }

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    std::map<int32_t, std::string> actionDic;
    std::map<int32_t, std::string> codeDic;
};
