#include "engine/ui/TextFlow.h"

#include <charconv>

#include <thai/thwbrk.h>

#include "engine/text/NumberSigns.h"
#include "engine/text/Utf.h"
#include "engine/ui/ColorText.h"
#include "engine/ui/FontFace.h"

namespace engine {

namespace {

constexpr float boldWidening = 1.0f / 24;  // as much as the outlines grow
// A rectangle as wide as the text's own width must not wrap it.
constexpr float tolerance = 0.01f;
constexpr float percentGap = 0.2f;

struct Tag {
    enum class Kind : uint8_t { Color, Size, Bold, Italic };

    Kind kind;
    bool closes = false;
    bool counts = false;  // has its other half
    size_t begin = 0;
    size_t end = 0;
    std::optional<Color> color;
    float size = 0;
};

std::optional<Tag> ReadTag(std::string_view text, size_t at) {
    const size_t end = text.find('>', at);
    if (end == std::string_view::npos || end - at > 64) return std::nullopt;
    std::string_view inside = text.substr(at + 1, end - at - 1);
    Tag tag{Tag::Kind::Bold};
    tag.begin = at;
    tag.end = end + 1;
    tag.closes = inside.starts_with('/');
    if (tag.closes) inside.remove_prefix(1);

    const size_t equals = inside.find('=');
    const std::string_view name = inside.substr(0, equals);
    std::string_view value =
        equals == std::string_view::npos ? std::string_view() : inside.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
        value = value.substr(1, value.size() - 2);

    if (name == "b" || name == "i") {
        tag.kind = name == "b" ? Tag::Kind::Bold : Tag::Kind::Italic;
        return equals == std::string_view::npos ? std::optional(tag) : std::nullopt;
    }
    if (name != "color" && name != "size") return std::nullopt;
    tag.kind = name == "color" ? Tag::Kind::Color : Tag::Kind::Size;
    if (tag.closes) return equals == std::string_view::npos ? std::optional(tag) : std::nullopt;
    if (tag.kind == Tag::Kind::Color) {
        tag.color = ParseColor(value);
        return tag.color ? std::optional(tag) : std::nullopt;
    }
    int32_t size = 0;
    std::from_chars(value.data(), value.data() + value.size(), size);
    tag.size = static_cast<float>(size);
    return size > 0 ? std::optional(tag) : std::nullopt;
}

// All tags that have their other half. What is left open, or closes nothing, counts as text.
std::vector<Tag> FindTags(std::string_view text) {
    std::vector<Tag> tags;
    std::vector<size_t> open;
    for (size_t at = text.find('<'); at != std::string_view::npos; at = text.find('<', at + 1)) {
        std::optional<Tag> tag = ReadTag(text, at);
        if (!tag) continue;
        if (tag->closes) {
            const auto partner = std::find_if(open.rbegin(), open.rend(),
                                              [&](size_t index) { return tags[index].kind == tag->kind; });
            if (partner == open.rend()) continue;
            tags[*partner].counts = tag->counts = true;
            open.erase(std::prev(partner.base()), open.end());
        } else {
            open.push_back(tags.size());
        }
        tags.push_back(*tag);
    }
    std::erase_if(tags, [](const Tag& tag) { return !tag.counts; });
    return tags;
}

void Apply(const Tag& tag, TextFlow::Look& look) {
    switch (tag.kind) {
        case Tag::Kind::Color: look.color = tag.color; break;
        case Tag::Kind::Size: look.size = tag.size; break;
        case Tag::Kind::Bold: look.bold = true; break;
        case Tag::Kind::Italic: look.italic = true; break;
    }
}

bool IsBlank(char32_t code) { return code == ' ' || code == '\t' || code == 0x3000; }

// Chinese and Japanese run on without blanks.
bool IsIdeographic(char32_t code) {
    return (code >= 0x2e80 && code <= 0x9fff) || (code >= 0xf900 && code <= 0xfaff) ||
           (code >= 0xff00 && code <= 0xffef) || (code >= 0x20000 && code <= 0x3ffff);
}

bool IsKatakana(char32_t code) { return code >= 0x30a1 && code <= 0x30fc && code != U'・'; }

bool IsHiragana(char32_t code) { return code >= 0x3041 && code <= 0x309f; }

bool IsKanji(char32_t code) { return code >= 0x3400 && code <= 0x9fff; }

bool IsThai(char32_t code) { return code >= 0x0e00 && code <= 0x0e7f; }

// Signs that belong to the one before them.
bool CannotBeginLine(char32_t code) {
    static constexpr std::u32string_view signs =
        U"、。，．・：；？！」』）】〕〉》’”…‥—〜～％ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ,.!?:;)]}%";
    return (code >= 0x0300 && code <= 0x036f) || signs.find(code) != std::u32string_view::npos;
}

bool CannotEndLine(char32_t code) {
    static constexpr std::u32string_view signs = U"「『（【〔〈《‘“([{";
    return signs.find(code) != std::u32string_view::npos;
}

// Japanese words begin with a kanji or katakana and mostly end in hiragana, which so go to the next line with them. Of
// words that are written in hiragana alone only those after a pause are known.
bool CanBreakBetween(char32_t before, char32_t after, bool isJapanese) {
    if (IsBlank(before)) return !IsBlank(after);
    if (IsBlank(after) || CannotBeginLine(after) || CannotEndLine(before)) return false;
    if (IsKatakana(before) && IsKatakana(after)) return false;  // a name or a foreign word
    if (isJapanese && IsKanji(before) && IsKanji(after)) return false;
    if (IsHiragana(after))
        return std::u32string_view(U"、。：！？…").find(before) != std::u32string_view::npos;
    if (before >= '0' && before <= '9') return false;  // a number and what it counts
    return IsIdeographic(before) || IsIdeographic(after);
}

// Whether kana tie the kanji beside them to one word, as in 戦い方 and お越し.
bool IsWithinWord(char32_t before, char32_t kana, char32_t after) {
    static constexpr std::u32string_view stemEnds = U"いきぎしちびみりえけげせべめれ";
    return IsKanji(after) && (kana == U'お' || kana == U'ご' ||
                              (IsKanji(before) && stemEnds.find(kana) != std::u32string_view::npos));
}

void MarkThaiWords(std::span<TextFlow::Character> run) {
    static ThBrk* const dictionary = th_brk_new(nullptr);
    std::wstring text;
    for (const TextFlow::Character& character : run) text += static_cast<wchar_t>(character.code);
    std::vector<int> places(run.size());
    places.resize(
        static_cast<size_t>(th_brk_wc_find_breaks(dictionary, text.c_str(), places.data(), places.size())));
    for (const int place : places)
        if (static_cast<size_t>(place) < run.size()) run[static_cast<size_t>(place)].beginsWord = true;

    // Loanwords and compounds that the dictionary takes apart.
    for (const std::wstring_view word : {L"คริติคอล", L"คูลดาวน์", L"ดันเจี้ยน", L"โทเท็ม", L"ผจญภัย", L"มหากาพย์",
                                         L"รีเซ็ต", L"รูน", L"วัตถุดิบ", L"อัปเกรด"})
        for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + word.size())) {
            for (size_t i = 1; i < word.size(); ++i) run[at + i].beginsWord = false;
            run[at].beginsWord = true;
            if (at + word.size() < run.size()) run[at + word.size()].beginsWord = true;
        }
    for (TextFlow::Character& character : run)
        if (character.isJoined) character.beginsWord = false;
}

}  // namespace

TextFlow::TextFlow(std::string_view text, const Font& font, const Look& plain, bool rich) : font(font) {
    looks.push_back(plain);
    characters.reserve(text.size());
    const std::vector<Tag> tags =
        rich && text.find('<') != std::string_view::npos ? FindTags(text) : std::vector<Tag>();
    std::vector<uint16_t> outer;  // the looks that closing tags return to
    uint16_t look = 0;
    size_t nextTag = 0;
    bool hasThai = false;
    bool isJoined = false;
    for (size_t at = 0; at < text.size();) {
        if (nextTag < tags.size() && tags[nextTag].begin == at) {
            const Tag& tag = tags[nextTag++];
            at = tag.end;
            if (tag.closes) {
                look = outer.back();
                outer.pop_back();
            } else {
                outer.push_back(look);
                looks.push_back(looks[look]);
                look = static_cast<uint16_t>(looks.size() - 1);
                Apply(tag, looks.back());
            }
            continue;
        }
        const char32_t code = NextCodePoint(text, at);
        if (code == '\r' || code == 0x200b) continue;
        if (code == 0x2060) {
            isJoined = true;
            continue;
        }
        hasThai = hasThai || IsThai(code);
        Character character{code, look};
        character.isJoined = std::exchange(isJoined, false);
        if (code != '\n') {
            const Look& its = looks[look];
            character.glyph = font.FindGlyph(code == '\t' ? U' ' : code);
            character.width = character.glyph.advance * its.size * (code == '\t' ? 4.0f : 1.0f);
            if (its.bold && character.width > 0) character.width += its.size * boldWidening;
            // "5 %": who writes "0,5" keeps the sign apart.
            const char32_t before = characters.empty() ? U' ' : characters.back().code;
            if (code == '%' && before >= '0' && before <= '9' && UsesDecimalComma()) {
                character.offset.x = its.size * percentGap;
                character.width += character.offset.x;
            }
        }
        characters.push_back(character);
    }
    if (hasThai) ShapeThai();
}

// Words are found across tags; marks are placed within one look and face.
void TextFlow::ShapeThai() {
    std::vector<Character> plain = std::exchange(characters, {});
    const auto isThai = [](const Character& character) { return IsThai(character.code); };
    for (auto at = plain.begin(); at != plain.end();) {
        if (!isThai(*at) || at->glyph.face == nullptr) {
            characters.push_back(*at++);
            continue;
        }
        const auto end = std::find_if_not(at, plain.end(), isThai);
        MarkThaiWords({at, end});
        while (at != end) {
            const auto next = std::find_if(at, end, [&first = *at](const Character& other) {
                return other.look != first.look || other.glyph.face != first.glyph.face;
            });
            AddShaped({std::exchange(at, next), next});
        }
    }
}

// A letter with its marks may have more or fewer glyphs than characters: they pair up as far as both go.
void TextFlow::AddShaped(std::span<const Character> run) {
    const FontFace* const face = run[0].glyph.face;
    const Look& look = looks[run[0].look];
    std::u32string text;
    for (const Character& character : run) text += character.code;
    const std::vector<FontFace::Shaped> glyphs = face->Shape(text);

    for (size_t first = 0, end = 0; first < glyphs.size(); first = end) {
        while (end < glyphs.size() && glyphs[end].cluster == glyphs[first].cluster) ++end;
        const size_t begin = glyphs[first].cluster;
        const size_t count = (end < glyphs.size() ? glyphs[end].cluster : run.size()) - begin;
        for (size_t i = 0; i < std::max(count, end - first); ++i) {
            Character character{i < count ? run[begin + i].code : 0, run[0].look,
                                i == 0 && run[begin].beginsWord};
            if (first + i < end) {
                const FontFace::Shaped& shaped = glyphs[first + i];
                character.glyph = {face, shaped.glyph, shaped.advance};
                character.offset = Vector2(shaped.x, shaped.y) * look.size;
                character.width = shaped.advance * look.size;
                if (look.bold && character.width > 0) character.width += look.size * boldWidening;
            }
            characters.push_back(character);
        }
    }
}

void TextFlow::BreakLines(float width, float lineSpacing) {
    lines.clear();
    hasCutWords = false;
    const bool isJapanese = std::any_of(characters.begin(), characters.end(),
                                        [](const Character& each) { return IsHiragana(each.code); });
    size_t begin = 0;
    size_t breakAt = 0;  // the last place in this line where it may end
    float x = 0;
    for (size_t i = 0; i < characters.size(); ++i) {
        Character& character = characters[i];
        if (character.code == '\n') {
            AddLine(begin, i, lineSpacing);
            begin = breakAt = i + 1;
            x = 0;
            continue;
        }
        const bool isWithinWord =
            i > 1 && IsWithinWord(characters[i - 2].code, characters[i - 1].code, character.code);
        if (i > begin && !character.isJoined && !isWithinWord &&
            (character.beginsWord || CanBreakBetween(characters[i - 1].code, character.code, isJapanese)))
            breakAt = i;
        if (i > begin && x + character.width > width + tolerance && !IsBlank(character.code)) {
            if (breakAt == begin) {
                hasCutWords = true;
                breakAt = i;
            }
            AddLine(begin, breakAt, lineSpacing);
            begin = i = breakAt;
            x = 0;
        }
        characters[i].x = x;
        x += characters[i].width;
    }
    AddLine(begin, characters.size(), lineSpacing);
}

void TextFlow::AddLine(size_t begin, size_t end, float lineSpacing) {
    Line line;
    line.begin = begin;
    line.end = end;
    float size = begin == end ? looks[begin < characters.size() ? characters[begin].look : 0].size : 0;
    size_t visibleEnd = begin;
    for (size_t i = begin; i < end; ++i) {
        size = std::max(size, looks[characters[i].look].size);
        if (!IsBlank(characters[i].code)) visibleEnd = i + 1;
    }
    if (visibleEnd > begin) line.width = characters[visibleEnd - 1].x + characters[visibleEnd - 1].width;
    line.ascent = font.GetAscent() * size;
    line.height = font.GetLineHeight() * size;
    // Spacing lies between lines: the first one begins at the top of the text.
    if (!lines.empty()) {
        const float extra = line.height * (lineSpacing - 1);
        line.ascent += extra;
        line.height += extra;
    }
    lines.push_back(line);
}

float TextFlow::GetWidth() const {
    float width = 0;
    for (const Line& line : lines) width = std::max(width, line.width);
    return width;
}

float TextFlow::GetHeight() const {
    float height = 0;
    for (const Line& line : lines) height += line.height;
    return height;
}

}  // namespace engine
