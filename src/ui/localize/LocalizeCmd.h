#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Object.h"
#include "ui/localize/LocalizeTypes.h"

namespace engine {
class Text;
}

enum class LocalizeSkillParam : int32_t;
enum class LocalizeSkillAffectParam : int32_t;

// A piece of a text. Translators write it between "<%" and "%>"; what stands outside is a piece, too.
//
//     You need <%1%> more <%pl:gem/gems%>.<%enter%><%key:ui_btn_ok%>
//
// A mistake shows up in the text itself.
class LocalizeCmd {
public:
    using Args = std::vector<std::string>;

    virtual ~LocalizeCmd() = default;

    // `_sb` holds what stands before.
    virtual void Execute_AppendString(std::string& _sb, const Args& _arg) const = 0;
    // Only for the text that is asked for, not for those it names by their keys.
    virtual void Execute_ComponentExtend(const Ref<Text>& /*_target*/) const {}

    const LocalizeCmdType cmdType;

protected:
    explicit LocalizeCmd(LocalizeCmdType type) : cmdType(type) {}
};

class LocalizeCmd_Text : public LocalizeCmd {
public:
    explicit LocalizeCmd_Text(std::string text) : LocalizeCmd(LocalizeCmdType::text), text(std::move(text)) {}
    void Execute_AppendString(std::string& _sb, const Args&) const override { _sb += text; }

    const std::string text;
};

class LocalizeCmd_Param : public LocalizeCmd {
public:
    explicit LocalizeCmd_Param(int32_t id) : LocalizeCmd(LocalizeCmdType::param), paramID(id) {}
    void Execute_AppendString(std::string& _sb, const Args& _arg) const override;

    const int32_t paramID;  // from 1
};

// Another text, without the arguments of this one.
class LocalizeCmd_Key : public LocalizeCmd {
public:
    explicit LocalizeCmd_Key(std::string key) : LocalizeCmd(LocalizeCmdType::key), key(std::move(key)) {}
    void Execute_AppendString(std::string& _sb, const Args&) const override;

    const std::string key;
};

// A Korean particle, which depends on the syllable before it.
class LocalizeCmd_Kr : public LocalizeCmd {
public:
    LocalizeCmd_Kr(std::string open, std::string closed)
        : LocalizeCmd(LocalizeCmdType::kr), param1(std::move(open)), param2(std::move(closed)) {}
    void Execute_AppendString(std::string& _sb, const Args&) const override;

    // A syllable that ends in a consonant other than rieul.
    static bool hasJongSung(char16_t charData);

    const std::string param1;  // after a vowel and after any other letter; 로 also after rieul
    const std::string param2;  // after a consonant
};

// One of two forms by the number in the text before it.
class LocalizeCmd_pl : public LocalizeCmd {
public:
    LocalizeCmd_pl(std::string one, std::string many)
        : LocalizeCmd(LocalizeCmdType::pl), param1(std::move(one)), param2(std::move(many)) {}
    void Execute_AppendString(std::string& _sb, const Args&) const override;

    const std::string param1;  // for 0 and 1
    const std::string param2;
};

class LocalizeCmd_Enter : public LocalizeCmd {
public:
    LocalizeCmd_Enter() : LocalizeCmd(LocalizeCmdType::enter) {}
    void Execute_AppendString(std::string& _sb, const Args&) const override { _sb += '\n'; }
};

class LocalizeCmd_Outline : public LocalizeCmd {
public:
    explicit LocalizeCmd_Outline(const Color& color)
        : LocalizeCmd(LocalizeCmdType::outline), outlineColor(color) {}
    void Execute_AppendString(std::string&, const Args&) const override {}
    void Execute_ComponentExtend(const Ref<Text>& _target) const override;

    const Color outlineColor;
};

// A number of a skill. Whoever describes the skill reads these out of the text's commands and passes the
// values as arguments, in their order: the first command prints the first argument.
class LocalizeCmd_SkillValue : public LocalizeCmd {
public:
    void Execute_AppendString(std::string& _sb, const Args& _arg) const override;

    const int32_t _paramIndex;  // from 0

protected:
    LocalizeCmd_SkillValue(LocalizeCmdType type, int32_t index) : LocalizeCmd(type), _paramIndex(index) {}
};

class LocalizeCmd_Skill : public LocalizeCmd_SkillValue {
public:
    LocalizeCmd_Skill(int32_t index, int32_t skill, LocalizeSkillParam field,
                      LocalizeSkillAffectParam affectParam)
        : LocalizeCmd_SkillValue(LocalizeCmdType::skill, index), _targetSkill(skill), _field(field),
          _affectParam(affectParam) {}

    const int32_t _targetSkill;
    const LocalizeSkillParam _field;
    const LocalizeSkillAffectParam _affectParam;
};

class LocalizeCmd_SkillAffect : public LocalizeCmd_SkillValue {
public:
    LocalizeCmd_SkillAffect(int32_t index, int32_t affect, LocalizeSkillAffectParam field)
        : LocalizeCmd_SkillValue(LocalizeCmdType::skillaffect, index), _targetSkillAffect(affect),
          _field(field) {}

    const int32_t _targetSkillAffect;
    const LocalizeSkillAffectParam _field;
};
