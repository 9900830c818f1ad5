#include "ui/localize/LocalizeCmdParser.h"

#include <algorithm>
#include <optional>
#include <string>

#include "battle/combat/AffectTypes.h"
#include "core/util/ExtendUtility.h"
#include "data/ProgramSkillScript.h"
#include "engine/text/Utf.h"
#include "engine/ui/ColorText.h"
#include "ui/localize/LocalizeCmd.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

using CmdList = std::vector<Shared<LocalizeCmd>>;

std::optional<int32_t> ToInteger(const std::string& text) {
    const int32_t number = ExtendUtility::ParseInt(text, 0);
    if (number == 0 && ExtendUtility::ParseInt(text, 1) == 1) return std::nullopt;
    return number;
}

template <class E> E ToField(std::string_view name) {
    const EnumMember* const member = TypeOf<E>().FindMember(ToLower(name));
    if (member == nullptr || member->value == ToInt(E::end)) return E::unknown;
    return static_cast<E>(member->value);
}

template <class Cmd> Shared<LocalizeCmd> MakeOfTwoForms(const std::string& argument) {
    const std::vector<std::string_view> forms = Split(argument, '/');
    if (forms.size() < 2) return MakeShared<LocalizeCmd_Text>("error(" + argument + ")");
    return MakeShared<Cmd>(std::string(forms[0]), std::string(forms[1]));
}

int32_t CountSkillValues(const CmdList& list) {
    return static_cast<int32_t>(std::ranges::count_if(list, [](const Shared<LocalizeCmd>& cmd) {
        return cmd->cmdType == LocalizeCmdType::skill || cmd->cmdType == LocalizeCmdType::skillaffect;
    }));
}

Shared<LocalizeCmd> MakeCommand(std::string_view text, int32_t skillValues) {
    std::vector<std::string_view> parts = Split(text, ':');
    parts.resize(std::max<size_t>(parts.size(), 4));
    const std::string name = ToLower(parts[0]);
    const std::string argument(parts[1]);

    if (name == "key") return MakeShared<LocalizeCmd_Key>(argument);
    if (name == "kr") return MakeOfTwoForms<LocalizeCmd_Kr>(argument);
    if (name == "pl") return MakeOfTwoForms<LocalizeCmd_pl>(argument);
    if (name == "enter") return MakeShared<LocalizeCmd_Enter>();
    if (name == "outline")
        return MakeShared<LocalizeCmd_Outline>(ParseColor(argument).value_or(Color::black));
    if (name == "skill")
        if (const std::optional<int32_t> skill = ToInteger(argument))
            return MakeShared<LocalizeCmd_Skill>(skillValues, *skill, ToField<LocalizeSkillParam>(parts[2]),
                                                 ToField<LocalizeSkillAffectParam>(parts[3]));
    if (name == "skillaffect")
        if (const std::optional<int32_t> affect = ToInteger(argument))
            return MakeShared<LocalizeCmd_SkillAffect>(skillValues, *affect,
                                                       ToField<LocalizeSkillAffectParam>(parts[2]));
    if (const int32_t id = ExtendUtility::ParseInt(name, 0); id > 0) return MakeShared<LocalizeCmd_Param>(id);
    return MakeShared<LocalizeCmd_Text>("errorCmd(" + name + ")");
}

}  // namespace

CmdList LocalizeCmdParser::Parse(std::string_view value) {
    constexpr std::string_view open = LocalizeMgr::OPEN_PARAM;
    constexpr std::string_view close = LocalizeMgr::CLOSE_PARAM;

    CmdList list;
    while (true) {
        const size_t start = value.find(open);
        const size_t end = start == std::string_view::npos ? start : value.find(close, start + open.size());
        if (end == std::string_view::npos) break;
        if (start > 0) list.push_back(MakeShared<LocalizeCmd_Text>(std::string(value.substr(0, start))));
        const std::string_view inside = value.substr(start + open.size(), end - start - open.size());
        list.push_back(MakeCommand(Replaced(std::string(inside), open, ""), CountSkillValues(list)));
        value.remove_prefix(end + close.size());
    }
    if (!value.empty() || list.empty()) list.push_back(MakeShared<LocalizeCmd_Text>(std::string(value)));
    return list;
}
