/*
 * Fills a line with an ability's name, its current value and, for some changes, its next one. In
 * the first component the setters that take a name differ in how they join sign, value and percent
 * mark, and go through Show, which hides the line when the name is empty. The second component
 * adds a locked look that SetRock switches. The arrow is independent of the texts, and
 * SetArrowActive alone moves it.
 */
#include "roster/display/ItemAbilityInfoUI.h"

#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(ItemAbilityInfoUI, Component,
                   FIELDS(txt_abil_name, txt_curr_abil, txt_next_abil, arrowUPObj))
DESCRIBE_COMPONENT(ItemAwakeLevelInfoUI, Component,
                   FIELDS(img_rock, txt_rock, img_unrock, txt_abil_name, txt_curr_abil, arrowUPObj))

namespace {

// An empty value stays empty instead of leaving a lone sign and percent mark; "+" and "12" give
// "+12%".
std::string Percent(const std::string& sign, const std::string& value) {
    return value.empty() ? "" : sign + value + "%";
}

// A name containing "ratio" in lower case gets no sign, so 12 shows as "12%" there and as "+12%"
// elsewhere.
std::string SignOf(const std::string& name, const std::string& sign) {
    return name.find("ratio") == std::string::npos ? sign : "";
}

std::string AbilityName(const std::string& name) { return Localized("ability_" + name); }

// An empty translation is passed on as it is, so that no bare plus sign is left on the line.
std::string RandomAbilityName() {
    const std::string text = Localized("ui_random_status");
    return text.empty() ? text : "+" + text;
}

}  // namespace

bool ItemAbilityInfoUI::Show(const std::string& name, const std::string& currentText) {
    GetObject()->SetActive(!name.empty());
    if (name.empty()) return false;
    Helper_UI::Write(txt_abil_name, AbilityName(name));
    Helper_UI::Write(txt_curr_abil, currentText);
    return true;
}

void ItemAbilityInfoUI::SetAbil(const std::string& name, const std::string& current,
                                const std::string& next) {
    if (Show(name, Percent(SignOf(name, "+"), current)))
        Helper_UI::Write(txt_next_abil, Percent(SignOf(name, " +"), next));
}

void ItemAbilityInfoUI::SetAbilintegration(const std::string& name, const std::string& current,
                                           const std::string& next) {
    // Both ends carry their own percent mark: 5 and 8 give "+5%~ +8%", whereas SetAbilRange puts
    // one mark after the pair.
    Show(name, FormatText("{0}~{1}", Percent("+", current), Percent(" +", next)));
}

void ItemAbilityInfoUI::SetAbilRange(const std::string& name, const std::string& current,
                                     const std::string& next) {
    Show(name, FormatText("+ {0}  ~  {1}%", current, next));
}

void ItemAbilityInfoUI::SetAbilEnhance(const std::string& name, const std::string& current,
                                       const std::string& next) {
    if (!Show(name, SignOf(name, "+") + current + "%")) return;
    if (txt_abil_name) txt_abil_name->SetBestFit(true);
    Helper_UI::Write(txt_next_abil, Percent(SignOf(name, " +"), next));
}

void ItemAbilityInfoUI::SetNoneAbil() {
    Helper_UI::Write(txt_abil_name, RandomAbilityName());
    Helper_UI::Write(txt_curr_abil, "");
}

void ItemAbilityInfoUI::Clear() { GetObject()->SetActive(false); }

void ItemAbilityInfoUI::SetArrowActive(bool on) { Helper_UI::SetActive(arrowUPObj, on); }

void ItemAwakeLevelInfoUI::SetRock(bool bRock) {
    Helper_UI::SetActive(img_rock, !bRock);
    Helper_UI::SetActive(txt_rock, !bRock);
    Helper_UI::SetActive(img_unrock, bRock);
    Helper_UI::SetActive(txt_abil_name, bRock);
}

void ItemAwakeLevelInfoUI::SetRockText(const std::string& text) { Helper_UI::Write(txt_rock, text); }

void ItemAwakeLevelInfoUI::SetAbil(const std::string& name, const std::string& current, const std::string&) {
    // Returns before the object is switched on, so a missing name changes nothing but the lock
    // look. With a name, that look stays as SetRock last left it.
    if (name.empty()) return SetRock(false);
    GetObject()->SetActive(true);
    Helper_UI::Write(txt_abil_name, AbilityName(name));
    Helper_UI::Write(txt_curr_abil, Percent(SignOf(name, "+"), current));
}

void ItemAwakeLevelInfoUI::SetNoneAbil() {
    SetRock(true);
    GetObject()->SetActive(true);
    Helper_UI::Write(txt_abil_name, RandomAbilityName());
    Helper_UI::Write(txt_curr_abil, "");
}

void ItemAwakeLevelInfoUI::SetArrowActive(bool on) { Helper_UI::SetActive(arrowUPObj, on); }
