/*
 * Keeps the option texts in two lists: one in the order of the scene, filled at creation, and one
 * in the order on show, with the chosen text first. A click names a place on show; its text is
 * looked up in the first list, and that index goes out with the event. Options are told apart by
 * their text alone, so the texts must differ.
 */
#include "ui/widgets/DropDownMenuUI.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"

DESCRIBE_COMPONENT(DropDownMenuUI, Component, FIELDS(eventClickBtn, offTextList), OPERATIONS(OnClickBtn))

void DropDownMenuUI::OnCreate() {
    if (offTextList.size() < 2) return;
    // From the label up to its button, and from there to the object that holds the options and is
    // shown or hidden.
    if (offTextList[1]) _offTextParent = offTextList[1]->GetObject()->GetParent()->GetParent();
    for (const Ref<Text>& label : offTextList) {
        if (!label) continue;
        const std::string text = Localized(label->GetText());
        label->SetText(text);
        _defaultTextList.push_back(text);
        _buttonList.push_back(label->GetObject()->GetParent()->GetComponent<Button>());
    }
    _tempTextList = _defaultTextList;
}

void DropDownMenuUI::OnClickBtn(int32_t _index) {
    if (_index < 0) return;
    if (_index == 0) {
        if (!_offTextParent) return;
        SetActiveOffText(!_offTextParent->IsActiveSelf());
        // Place 0 already holds the chosen text, so the order stays the same.
        return ChangedTextList(0);
    }
    if (static_cast<size_t>(_index) < _tempTextList.size()) {
        const std::string& chosen = _tempTextList[static_cast<size_t>(_index)];
        const auto found = std::ranges::find(_defaultTextList, chosen);
        // With A, B, C in the scene and B chosen, the menu shows B, A, C: place 1 raises 0, place
        // 2 raises 2.
        eventClickBtn.Raise(
            found == _defaultTextList.end() ? -1 : static_cast<int32_t>(found - _defaultTextList.begin()));
    }
    ChangedTextList(_index);
    SetActiveOffText(false);
}

// The chosen one first, then the others as the scene has them.
void DropDownMenuUI::ChangedTextList(int32_t index) {
    const auto at = static_cast<size_t>(index);
    // A copy, because the list it comes from is replaced below.
    const std::string chosen = at < _tempTextList.size()      ? _tempTextList[at]
                               : at < _defaultTextList.size() ? _defaultTextList[at]
                                                              : std::string();
    _tempTextList = {chosen};
    for (const std::string& text : _defaultTextList)
        if (text != chosen) _tempTextList.push_back(text);
    // A null label, a repeated text or an index out of range can change the count; the labels then
    // keep their texts.
    if (_tempTextList.size() != offTextList.size()) return;
    for (size_t i = 0; i < offTextList.size(); ++i)
        if (offTextList[i]) offTextList[i]->SetText(_tempTextList[i]);
}

void DropDownMenuUI::SetMenuIndex(int32_t _index) {
    // Emptied so that the index counts in the order of the scene instead of the order on show. No
    // event is raised.
    _tempTextList.clear();
    ChangedTextList(_index);
    SetActiveOffText(false);
}

void DropDownMenuUI::SetDisableIndex(int32_t _index) {
    for (size_t i = 0; i < _buttonList.size(); ++i)
        Helper_UI::SetInteractive(_buttonList[i], static_cast<int32_t>(i) < _index);
}

void DropDownMenuUI::SetActiveOffText(bool _active) { Helper_UI::SetActive(_offTextParent, _active); }
