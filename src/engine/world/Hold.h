#pragma once

#include <memory>

namespace engine {

// Keeps something held until its last copy ends or is reset.
using Hold = std::shared_ptr<void>;

// Something that several can hold at once, each for as long as he needs, without knowing of the others: game time
// that stands still, a key that is not answered.
class Holdable {
public:
    [[nodiscard]] Hold Take() {
        Hold hold = holds.lock();
        if (!hold) holds = hold = std::make_shared<char>();
        return hold;
    }
    bool IsHeld() const { return !holds.expired(); }

private:
    std::weak_ptr<void> holds;
};

}  // namespace engine
