#include "ui/localize/LocalizeCmd.h"

#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Utf.h"
#include "engine/ui/Text.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"

void LocalizeCmd_Param::Execute_AppendString(std::string& _sb, const Args& _arg) const {
    if (paramID >= 1 && static_cast<size_t>(paramID) <= _arg.size())
        _sb += _arg[static_cast<size_t>(paramID) - 1];
    else
        _sb += "paramError=" + std::to_string(paramID);
}

void LocalizeCmd_Key::Execute_AppendString(std::string& _sb, const Args&) const { _sb += Localized(key); }

bool LocalizeCmd_Kr::hasJongSung(char16_t charData) {
    constexpr int32_t finals = 28;
    constexpr int32_t rieul = 8;
    if (charData < 0xAC00 || charData > 0xD7A3) return false;
    const int32_t final = (charData - 0xAC00) % finals;
    return final != 0 && final != rieul;
}

void LocalizeCmd_Kr::Execute_AppendString(std::string& _sb, const Args&) const {
    if (_sb.empty()) return;
    size_t last = _sb.size() - 1;
    while (last > 0 && (static_cast<uint8_t>(_sb[last]) & 0xC0) == 0x80)
        --last;  // to the character's first byte
    _sb += hasJongSung(ToUtf16(std::string_view(_sb).substr(last)).back()) ? param2 : param1;
}

void LocalizeCmd_pl::Execute_AppendString(std::string& _sb, const Args&) const {
    if (_sb.empty()) return;
    std::string digits;
    for (const char letter : _sb)
        if (letter >= '0' && letter <= '9') digits += letter;
    if (digits.empty())
        Log::Error(FormatText("Localize Parse PL, String does not contain a number, {0}", _sb));
    else
        _sb += digits == "0" || digits == "1" ? param1 : param2;
}

void LocalizeCmd_Outline::Execute_ComponentExtend(const Ref<Text>& _target) const {
    const float width = _target->GetOutlineWidth();
    _target->SetOutline(outlineColor, width > 0 ? width : 1);
}

void LocalizeCmd_SkillValue::Execute_AppendString(std::string& _sb, const Args& _arg) const {
    if (static_cast<size_t>(_paramIndex) < _arg.size())
        _sb += _arg[static_cast<size_t>(_paramIndex)];
    else
        _sb += "skillparamError=" + std::to_string(_paramIndex + 1);
}
