/*
 * Fills and sizes the part that the kinds of message boxes share. InitText is the way in: it keeps
 * its arguments, measures the template once, writes the texts and labels, switches to the right
 * group of buttons and lets the box grow with its description. Each time the box is enabled, a
 * routine waits a moment and runs InitText again with the kept arguments. The template's measures
 * must be taken before the first resize, since later sizes are computed from them.
 */
#include "ui/boxes/MessageBoxUI.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeMgr.h"

DESCRIBE_COMPONENT(MessageBoxUI, Component,
                   FIELDS(titleText, descText, type_ok, type_ok_cancel, type_third_ok_cancel_desc,
                          onlyOkBtnText, okBtnText, cancelBtnText, okthridBtnText, cancelthridBtnText,
                          etcthridbtnText))

namespace {

// By the system's own word while the texts of the buttons are not loaded.
std::string Label(const char* key, const char* fallback) {
    // The null check comes first, so the default cases of the two label methods get their fallback
    // without a lookup.
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    return key != nullptr && texts->IsExistKey(key) ? Localized(key) : fallback;
}

}  // namespace

// For YES_NO this gives the text of "ui_btn_yes", or "OK" as long as that key does not exist.
std::string MessageBoxUI::GetOkButtonLabel(MessageButtonType type) {
    switch (type) {
        case MessageButtonType::OK:
        case MessageButtonType::OK_CANCEL:
        case MessageButtonType::THIRD: return Label("ui_btn_ok", "OK");
        case MessageButtonType::YES_NO: return Label("ui_btn_yes", "OK");
        case MessageButtonType::ACCEPT_REFUSE: return Label("ui_btn_accept", "OK");
        default: return Label(nullptr, "OK");
    }
}

std::string MessageBoxUI::GetCancelButtonLabel(MessageButtonType type) {
    switch (type) {
        case MessageButtonType::OK:
        case MessageButtonType::OK_CANCEL:
        case MessageButtonType::THIRD: return Label("ui_btn_cancel", "Cancel");
        case MessageButtonType::YES_NO: return Label("ui_btn_no", "Cancel");
        case MessageButtonType::ACCEPT_REFUSE: return Label("ui_btn_refuse", "Cancel");
        default: return Label(nullptr, "Cancel");
    }
}

void MessageBoxUI::SetText(const Ref<Text>& target, const std::string& text) {
    if (target) target->SetText(text);
}

void MessageBoxUI::InitText(const std::string& title, const std::string& desc, MessageButtonType type,
                            const std::string& okKey, const std::string& cancelKey,
                            const std::string& thirdKey) {
    // Kept for OnProcess_TryAlign, which passes these same members back in by reference. Each
    // string is then assigned to itself, which std::string allows, but clearing a member up here
    // would lose the text.
    _tempTitle = title;
    _tempDesc = desc;
    _tempBtnType = type;
    _tempOkBtnLocal = okKey;
    _tempCancelBtnLocal = cancelKey;
    _tempThridBtnLocal = thirdKey;
    // Must come before AlignSize, which changes the very heights that are remembered here.
    RememberLayout();
    SetText(titleText, title);
    SetText(descText, desc);

    // A caller's key wins over the label of the button type and goes straight to Localized,
    // without the fallback that Label has.
    const auto choose = [](const std::string& key, const std::string& label) {
        return key.empty() ? label : Localized(key);
    };
    const std::string ok = GetOkButtonLabel(type);
    const std::string cancel = GetCancelButtonLabel(type);
    for (const Ref<Text>& label : {onlyOkBtnText, okBtnText, okthridBtnText})
        SetText(label, choose(okKey, ok));
    for (const Ref<Text>& label : {cancelBtnText, cancelthridBtnText})
        SetText(label, choose(cancelKey, cancel));
    // With no key of its own the third button takes the OK label, not the cancel one.
    SetText(etcthridbtnText, choose(thirdKey, ok));
    AlignButtons(type);
    AlignSize();
}

// ---- Buttons ----

void MessageBoxUI::AlignButtons(MessageButtonType type) {
    // Since _type starts as None, a first call with None also ends here and leaves the groups as
    // the template has them.
    if (type == _type) return;
    ClearBtn();
    _type = type;
    switch (type) {
        case MessageButtonType::OK: return SetActiveButtonGroup(type_ok, true);
        case MessageButtonType::OK_CANCEL:
        case MessageButtonType::YES_NO:
        case MessageButtonType::ACCEPT_REFUSE: return SetActiveButtonGroup(type_ok_cancel, true);
        case MessageButtonType::THIRD: return SetActiveButtonGroup(type_third_ok_cancel_desc, true);
        default: return;
    }
}

void MessageBoxUI::ClearBtn() {
    for (const Ref<SceneObject>& group : {type_ok, type_ok_cancel, type_third_ok_cancel_desc})
        SetActiveButtonGroup(group, false);
    // Forgetting the type makes the next AlignButtons switch a group on again, even for the same
    // type as before.
    _type = MessageButtonType::None;
}

void MessageBoxUI::SetActiveButtonGroup(const Ref<SceneObject>& group, bool on) {
    if (group) group->SetActive(on);
}

// ---- Size ----

// Boxes are filled before they are first shown, so this cannot wait for the create hook.
void MessageBoxUI::RememberLayout() {
    // Measured once only: a second measurement would take a box that has already grown for the
    // template.
    if (_isLayoutKnown) return;
    _isLayoutKnown = true;
    _defaultHeight = GetRect().GetHeight();
    if (!descText) return;
    _defaultTextHeight = descText->GetRect().GetHeight();
    _defaultTextPos = descText->GetRect().GetAnchoredPosition();
}

// Grows the box and the text by the same amount. With a template text height of 100, a box height
// of 400 and a preferred height of 160, extra is 60 and the heights become 460 and 160. A
// preferred height of 80 gives an extra of 0, so nothing shrinks below the template. Repeated
// calls do not add up, as they start from the remembered heights.
void MessageBoxUI::AlignSize() {
    if (!descText) return;
    RectTransform& text = descText->GetRect();
    const float extra = std::max(descText->GetPreferredHeight() - _defaultTextHeight, 0.0f);
    GetRect().SetHeight(_defaultHeight + extra);
    text.SetHeight(_defaultTextHeight + extra);
    GetRect().SetAnchoredPosition({});
    text.SetAnchoredPosition(_defaultTextPos);
}

void MessageBoxUI::OnCreate() {
    RememberLayout();
    AlignSize();
}

void MessageBoxUI::OnEnable() { StartRoutine(OnProcess_TryAlign()); }

// Once more when everything stands: a font may have come only now.
Routine MessageBoxUI::OnProcess_TryAlign() {
    co_await WaitSeconds(0.01f);
    // Only the shared part is filled again; what a derived box wrote into its own widgets stays.
    // Labels set from outside in the meantime are overwritten.
    InitText(_tempTitle, _tempDesc, _tempBtnType, _tempOkBtnLocal, _tempCancelBtnLocal, _tempThridBtnLocal);
}
