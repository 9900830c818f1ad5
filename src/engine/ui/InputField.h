#pragma once

#include <string>

#include "engine/ui/Selectable.h"
#include "engine/world/Event.h"

namespace engine {

class Text;

DESCRIBED_ENUM(InputKind, uint8_t, Standard, Autocorrected, Integer, Decimal, Alphanumeric, Name, Email,
               Password)

// A text that the player types. One field at most is being edited; a tap elsewhere, the return key (unless
// the field has several lines) and the escape key end that.
class InputField : public Selectable, public PointerClickHandler {
    DESCRIBED_COMPONENT
public:
    SceneEvent<std::string> changed;
    SceneEvent<std::string> ended;  // editing ended, with the text then

    const std::string& GetText() const { return value; }
    void SetText(std::string newText) { Store(std::move(newText), true); }  // raises `changed` if it changes
    void SetTextSilently(std::string newText) { Store(std::move(newText), false); }

    InputKind GetKind() const { return kind; }
    void SetKind(InputKind newKind);
    // In characters; 0 is no limit.
    int32_t GetLimit() const { return limit; }
    void SetLimit(int32_t characters) { limit = characters; }
    bool HidesMobileInput() const { return hidesMobileInput; }

    bool IsEditing() const { return isEditing; }
    void BeginEditing();
    void EndEditing();
    static Ref<InputField> Current();  // the one being edited

    void OnPointerClick(const PointerEvent& event) override;

    // Once a frame: what was typed goes into the current field.
    static void TypeAll();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void Store(std::string newText, bool raises);
    void Type(std::string_view typed);
    void ShowText();

    std::string value;
    Ref<Text> label;
    Ref<Graphic> placeholder;  // shows while the text is empty
    InputKind kind = InputKind::Standard;
    int32_t limit = 0;
    bool severalLines = false;
    bool hidesMobileInput = false;
    bool isEditing = false;
    bool replaces = false;  // the next digit takes the place of the number that stood there
};

}  // namespace engine
