#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"

class EquipItem;
class GrayUI;
class LocalizeString;

// The pieces that the player has chosen to take apart, in a list of his equipment.
class DisassembleChoice {
public:
    enum class Change : uint8_t { None, Taken, TakenBack, IsWorn };

    // Takes the piece, or takes it back; what cannot be taken apart is refused with the reason. A worn one is left to
    // the caller where it may be chosen: the player is asked first.
    Change Toggle(const EquipItem& item, bool canBeWorn);
    // The button that opens the window is grey while nothing is chosen.
    void ShowCount(const Ref<LocalizeString>& label, const Ref<GrayUI>& button) const;
    void OpenWindow();    // which asks before it takes them apart, and may spare some
    void FollowWindow();  // once any such window has closed; another's changes nothing

    std::vector<uint64_t> serials;

private:
    Shared<std::vector<uint64_t>> _asked;  // the list of the window that it opened; each question has its own
};
