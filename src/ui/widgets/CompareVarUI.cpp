/*
 * Switches small displays between two looks. The comparison shows one of two marks with the
 * difference beside it and hides the other, the gold text turns rich text on or off, and the arrow
 * shows one of two objects.
 */
#include "ui/widgets/CompareVarUI.h"

#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

DESCRIBE(CompareVariableData, parentObj, varText)
DESCRIBE_COMPONENT(CompareVarUI, Component, FIELDS(upVar, downVar))
DESCRIBE_COMPONENT(GoldView, Component, FIELDS(txtGold))
DESCRIBE_COMPONENT(RotationArrowUpDown, Component, FIELDS(upArrow, downArrow))

void CompareVarUI::SetVariable(int32_t start, int32_t goal) {
    // The difference keeps its sign: from 10 to 7 downVar reads -3, from 7 to 10 upVar reads 3
    // without a plus.
    if (goal > start)
        SetVariable_Up(goal - start);
    else if (goal < start)
        SetVariable_Down(goal - start);
    else
        HideVariable();
}

static void Show(const CompareVariableData& shown, const CompareVariableData& hidden, int32_t val) {
    Helper_UI::SetActive(hidden.parentObj, false);
    Helper_UI::SetActive(shown.parentObj, true);
    if (shown.varText) shown.varText->SetText(std::to_string(val));
}

void CompareVarUI::SetVariable_Up(int32_t val) { Show(upVar, downVar, val); }

void CompareVarUI::SetVariable_Down(int32_t val) { Show(downVar, upVar, val); }

void CompareVarUI::HideVariable() {
    Helper_UI::SetActive(upVar.parentObj, false);
    Helper_UI::SetActive(downVar.parentObj, false);
}

void GoldView::SetGold(const std::string& text) {
    if (!txtGold) return;
    txtGold->SetText(text);
    // Set anew with each text, so a plain one after a coloured one turns it off again.
    txtGold->SetRich(text.find("color") != std::string::npos);
}

void RotationArrowUpDown::SetRotationArrow() {
    // The present direction is read from upArrow alone; without it nothing turns.
    if (upArrow) SetRotationArrow(!Helper_UI::IsActive(upArrow));
}

void RotationArrowUpDown::SetRotationArrow(bool isUp) {
    Helper_UI::SetActive(upArrow, isUp);
    Helper_UI::SetActive(downArrow, !isUp);
}
