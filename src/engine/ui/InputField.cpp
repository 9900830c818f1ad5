#include "engine/ui/InputField.h"

#include "engine/Engine.h"
#include "engine/platform/Input.h"
#include "engine/text/Utf.h"
#include "engine/ui/Text.h"
#include "engine/world/Lasting.h"

namespace engine {

DESCRIBE_COMPONENT(InputField, Selectable,
                   FIELDS(value, label, placeholder, kind, limit, severalLines, hidesMobileInput, changed,
                          ended),
                   OPERATIONS(SetText))

namespace {

const bool takesTyping = Engine::OnPhase(Phase::PointerEvents, &InputField::TypeAll, 1);

Lasting<Ref<InputField>> current;

bool IsDigit(char32_t code) { return code >= '0' && code <= '9'; }

bool IsPlainLetter(char32_t code) { return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z'); }

// Whether a kind of field takes a character at the end of what it holds.
bool Takes(InputKind kind, std::string_view text, char32_t code) {
    switch (kind) {
        case InputKind::Integer: return IsDigit(code) || (code == '-' && text.empty());
        case InputKind::Decimal:
            return IsDigit(code) || (code == '-' && text.empty()) ||
                   (code == '.' && text.find('.') == std::string_view::npos);
        case InputKind::Alphanumeric: return IsDigit(code) || IsPlainLetter(code);
        case InputKind::Name:
            return IsPlainLetter(code) || code >= 0xc0 || code == ' ' || code == '\'' || code == '-';
        case InputKind::Email:
            return IsDigit(code) || IsPlainLetter(code) ||
                   std::u32string_view(U"@._-+!#$%&'*/=?^`{|}~").find(code) != std::u32string_view::npos;
        default: return true;
    }
}

}  // namespace

Ref<InputField> InputField::Current() { return *current; }

void InputField::SetKind(InputKind newKind) {
    kind = newKind;
    ShowText();
}

void InputField::Store(std::string newText, bool raises) {
    if (limit > 0) newText = Utf16Substring(newText, 0, static_cast<size_t>(limit));
    if (newText == value) return;
    value = std::move(newText);
    ShowText();
    if (raises) changed.Raise(value);
}

void InputField::ShowText() {
    if (placeholder) placeholder->SetEnabled(value.empty() && !isEditing);
    if (!label) return;
    std::string shown = isEditing ? value + Input::Composition() : value;
    if (kind == InputKind::Password) shown.assign(Utf16Length(shown), '*');
    if (isEditing) shown += '|';
    label->SetRich(false);
    label->SetText(std::move(shown));
}

void InputField::BeginEditing() {
    if (isEditing || !CanInteract()) return;
    if (*current) (*current)->EndEditing();
    *current = Ref<InputField>(this);
    isEditing = true;
    replaces = kind == InputKind::Integer || kind == InputKind::Decimal;
    ShowText();
}

void InputField::EndEditing() {
    if (!isEditing) return;
    isEditing = false;
    *current = nullptr;
    Type(Input::Composition());  // it was shown with the text
    Input::PutComposition("");
    ShowText();
    ended.Raise(value);
}

void InputField::OnPointerClick(const PointerEvent&) { BeginEditing(); }

void InputField::TypeAll() {
    const Ref<InputField> field = *current;
    if (!field) return;
    if (!Input::TypedText().empty()) field->Type(Input::TypedText());
    if (!field) return;
    field->ShowText();  // with what is being composed
    if (Input::WentDown(Key::Return) && field->severalLines)
        field->Type("\n");
    else if (Input::WentDown(Key::Return) || Input::WentDown(Key::Escape))
        field->EndEditing();
}

static void EraseLastLetter(std::string& text) {
    while (!text.empty() && (text.back() & 0xc0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

void InputField::Type(std::string_view typed) {
    std::string text = value;
    for (size_t at = 0; at < typed.size();) {
        const char32_t code = NextCodePoint(typed, at);
        if (std::exchange(replaces, false) && IsDigit(code)) text.clear();
        if (code == '\b') EraseLastLetter(text);
        const bool isAllowed = code >= ' ' || (code == '\n' && severalLines);
        if (isAllowed && Takes(kind, text, code)) text += ToUtf8(code);
    }
    SetText(std::move(text));
}

void InputField::OnEnable() {
    Selectable::OnEnable();
    ShowText();
}

void InputField::OnDisable() {
    Selectable::OnDisable();
    EndEditing();
}

}  // namespace engine
