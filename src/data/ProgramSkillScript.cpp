/*
 * Finds skill value names among the members of the described enum.
 */
#include "data/ProgramSkillScript.h"

LocalizeSkillParam ProgramSkillScript::GetLocalizeSkillParam(std::string_view name) {
    const EnumMember* member = TypeOf<LocalizeSkillParam>().FindMember(name);
    // end only closes the list, so the text "end" gives unknown too.
    if (member == nullptr || member->value == ToInt(LocalizeSkillParam::end))
        return LocalizeSkillParam::unknown;
    return static_cast<LocalizeSkillParam>(member->value);
}
