#include "story/PrintEffectWithTags.h"

#include "engine/Time.h"
#include "engine/ui/Text.h"

DESCRIBE_COMPONENT(PrintEffectWithTags, Component, FIELDS())

Routine PrintEffectWithTags::DialogTyping(Ref<Text> target, std::vector<std::string> lines,
                                          float secondsPerStep) {
    mainContent = target;
    text = lines.empty() ? "" : lines.front();
    buffer = 0;
    colorTagOpen = boldTagOpen = italicTagOpen = false;
    co_await NextFrame();
    // A long frame takes several steps, so that the line is as quick at any frame rate.
    for (float wait = 0; buffer < text.size();) {
        Step();
        for (wait += secondsPerStep; wait > 0; wait -= Time::DeltaTime()) co_await NextFrame();
    }
    co_await NextFrame();
}

// A "<" that is never closed is a character like any other.
void PrintEffectWithTags::Step() {
    const size_t tagEnd = text[buffer] == '<' ? text.find('>', buffer) : std::string::npos;
    if (tagEnd != std::string::npos) {
        TakeTag(std::string_view(text).substr(buffer + 1, tagEnd - buffer - 1));
        buffer = tagEnd + 1;
        return;
    }
    std::string character(1, text[buffer++]);
    while (buffer < text.size() && (text[buffer] & 0xc0) == 0x80) character += text[buffer++];
    mainContent->SetText(mainContent->GetText() + WithOpenTags(character));
}

void PrintEffectWithTags::TakeTag(std::string_view tag) {
    const bool opens = !tag.starts_with('/');
    if (!opens) tag.remove_prefix(1);
    if (tag.find("color") != std::string_view::npos) {
        colorTagOpen = opens;
        if (opens) colorTag = tag;
    } else if (tag == "b") {
        boldTagOpen = opens;
    } else if (tag == "i") {
        italicTagOpen = opens;
    }
}

std::string PrintEffectWithTags::WithOpenTags(std::string character) const {
    if (colorTagOpen) character = "<" + colorTag + ">" + character + "</color>";
    if (italicTagOpen) character = "<i>" + character + "</i>";
    if (boldTagOpen) character = "<b>" + character + "</b>";
    return character;
}
