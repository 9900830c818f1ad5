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

namespace {

constexpr int32_t rieul = 8;

// 0 after a vowel and for whatever is no Hangul syllable.
int32_t FinalConsonant(char16_t letter) {
    return letter < 0xAC00 || letter > 0xD7A3 ? 0 : (letter - 0xAC00) % 28;
}

// The last that a player reads: names often end with the tag that closes their colour.
char16_t LastLetter(std::string_view text) {
    while (text.ends_with('>') && text.rfind('<') != text.npos) text = text.substr(0, text.rfind('<'));
    return text.empty() ? u'\0' : ToUtf16(text).back();
}

}  // namespace

bool LocalizeCmd_Kr::hasJongSung(char16_t charData) {
    const int32_t final = FinalConsonant(charData);
    return final != 0 && final != rieul;
}

void LocalizeCmd_Kr::Execute_AppendString(std::string& _sb, const Args&) const {
    if (_sb.empty()) return;
    const char16_t letter = LastLetter(_sb);
    // 서울로, but 서울을, 서울이 and 서울은.
    const bool isClosed =
        hasJongSung(letter) || (FinalConsonant(letter) == rieul && !param2.starts_with("으"));
    _sb += isClosed ? param2 : param1;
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
