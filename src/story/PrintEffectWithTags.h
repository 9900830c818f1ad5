#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class Text;
}

// Types a line into a text, a character or a tag at each step. Colour, bold and italic are kept and other tags
// dropped. What stands there must be whole rich text after every step, so each character gets tags of its own.
class PrintEffectWithTags : public Component {
    DESCRIBED_COMPONENT
public:
    // Appends the first of the lines. The caller runs it, and may stop it.
    Routine DialogTyping(Ref<Text> target, std::vector<std::string> lines, float secondsPerStep);

private:
    void Step();
    void TakeTag(std::string_view tag);
    std::string WithOpenTags(std::string character) const;

    Ref<Text> mainContent;
    std::string text;
    size_t buffer = 0;  // the next byte to read
    std::string colorTag;
    bool colorTagOpen = false;
    bool boldTagOpen = false;
    bool italicTagOpen = false;
};
