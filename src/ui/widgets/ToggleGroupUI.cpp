/*
 * Keeps track of which toggle in a list is selected. On creation each toggle gets its position as
 * its number and reports clicks to OnClickToggle, which updates texts and pictures and raises the
 * event. A selection through SetToggleOnIndex also switches the toggles on and off, but raises
 * nothing. Both ways ignore the index already selected and toggles that are missing or not
 * interactive.
 */
#include "ui/widgets/ToggleGroupUI.h"

#include "engine/platform/Log.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/ToggleUI.h"

DESCRIBE_COMPONENT(ToggleGroupUI, Component, FIELDS(toggleList), OPERATIONS(OnClickToggle))

void ToggleGroupUI::OnCreate() {
    for (size_t i = 0; i < toggleList.size(); ++i) {
        // An empty place still counts, so a toggle's number stays its index in the list.
        if (!toggleList[i]) continue;
        toggleList[i]->Init(static_cast<int32_t>(i));
        toggleList[i]->SetToggleClickEvent(Bind<&ToggleGroupUI::OnClickToggle>(this));
    }
}

Ref<ToggleUI> ToggleGroupUI::Find(int32_t i) const {
    return i >= 0 && static_cast<size_t>(i) < toggleList.size() ? toggleList[static_cast<size_t>(i)]
                                                                : nullptr;
}

void ToggleGroupUI::OnClickToggle(int32_t i) {
    const Ref<ToggleUI> toggle = Find(i);
    if (i == _selectIndex || !toggle || !toggle->IsInteractive()) return;
    UpdateToggleText(i);
    // While listeners run, selectedIndex() still gives the old index; the new one is the second
    // argument. Going from tab 0 to tab 2 passes 0 and 2.
    eventClickToggle.Raise(_selectIndex, i, Ref<ToggleGroupUI>(this));
    _selectIndex = i;
}

void ToggleGroupUI::SetToggleOnIndex(int32_t i) {
    if (toggleList.empty() || i == _selectIndex) return;
    if (i < 0 || static_cast<size_t>(i) >= toggleList.size()) {
        // Other builds ignore a wrong index silently.
        if (Log::IsDebugBuild()) Log::Error("invalid toggleBtn Index=" + std::to_string(i));
        return;
    }
    const Ref<ToggleUI> toggle = Find(i);
    if (!toggle || !toggle->IsInteractive()) return;
    // The others go off first, so that two are not on together in between.
    ToggleAllOff(i);
    SetToggleOn(i);
    UpdateToggleText(i);
    _selectIndex = i;
}

void ToggleGroupUI::ToggleAllOff(int32_t i) {
    for (size_t n = 0; n < toggleList.size(); ++n)
        if (static_cast<int32_t>(n) != i) SetToogleOff(static_cast<int32_t>(n));
}

void ToggleGroupUI::SetToggleOn(int32_t i) {
    if (const Ref<ToggleUI> toggle = Find(i)) toggle->SetToggleOn(true);
}

void ToggleGroupUI::SetToogleOff(int32_t i) {
    if (const Ref<ToggleUI> toggle = Find(i)) toggle->SetToggleOn(false);
}

// An index that no toggle has, such as -1, shows them all as not selected.
void ToggleGroupUI::UpdateToggleText(int32_t i) {
    for (size_t n = 0; n < toggleList.size(); ++n) {
        if (!toggleList[n]) continue;
        const bool isSelected = static_cast<int32_t>(n) == i;
        toggleList[n]->SetActiveToggleText(isSelected);
        toggleList[n]->SetActiveToggleImage(isSelected);
    }
}

void ToggleGroupUI::SetInteractiveToggle(int32_t i, bool on) {
    if (const Ref<ToggleUI> toggle = Find(i)) toggle->SetInteractive(on);
}

void ToggleGroupUI::SetActive(int32_t i, bool on) { Helper_UI::SetActive(Find(i), on); }
