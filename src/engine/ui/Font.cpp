#include "engine/ui/Font.h"

#include "engine/assets/AssetLoaders.h"
#include "engine/platform/Log.h"
#include "engine/ui/FontFace.h"
#include "engine/world/Lasting.h"

namespace engine {

DESCRIBE_OBJECT(Font, Asset, face)

namespace {

Lasting<HanForms> hanForms{HanForms::Simplified};

Asset* LoadFont(const AssetFile& file) {
    const Ref<Font> font = Font::FromBytes("", std::string(file.bytes));
    if (!font) throw std::runtime_error("not a font");
    return font.Get();
}

// A file that holds nothing but the name of an installed typeface.
Asset* LoadFontName(const AssetFile& file) {
    const size_t end = file.bytes.find_last_not_of(" \r\n\t");
    if (end == std::string_view::npos) throw std::runtime_error("it names no typeface");
    const Ref<Font> font = Font::FromSystem(std::string(file.bytes.substr(0, end + 1)));
    font->name.clear();  // the loader gives it the file's
    return font.Get();
}

const AssetLoaders::Registration<Font> named{".font", &LoadFontName};
const AssetLoaders::Registration<Font> trueType{".ttf", &LoadFont};
const AssetLoaders::Registration<Font> openType{".otf", &LoadFont};

}  // namespace

Font::~Font() = default;

Ref<Font> Font::Default() {
    static Ref<Font> font;
    if (!font) font = FromSystem("NotoSans-Regular");
    return font;
}

Ref<Font> Font::FromBytes(std::string name, std::string bytes) {
    std::shared_ptr<FontFace> own = FontFace::Open(std::move(bytes));
    if (!own) return nullptr;
    Font* font = new Font();
    font->name = std::move(name);
    font->ownFace = std::move(own);
    return Ref<Font>(font);
}

Ref<Font> Font::FromSystem(std::string face) {
    Font* font = new Font();
    font->name = face;
    font->face = std::move(face);
    return Ref<Font>(font);
}

void Font::SetHanForms(HanForms forms) { *hanForms = forms; }

const std::vector<std::shared_ptr<FontFace>>& Font::Faces() const {
    if (formsOfGlyphs != *hanForms) {
        formsOfGlyphs = *hanForms;
        faces.clear();
        glyphs.clear();
    }
    if (faces.empty()) faces = FindFaces();
    if (faces.empty()) {
        static const bool isTold = (Log::Error("No fonts are installed: texts do not show"), true);
        static_cast<void>(isTold);
    }
    return faces;
}

// Thai and Chinese signs are as strong as the font's own.
std::vector<std::shared_ptr<FontFace>> Font::FindFaces() const {
    const std::string family = face.starts_with("NotoSerif") ? "NotoSerif" : "NotoSans";
    const std::string weight = face.ends_with("Bold") ? "-Bold" : "-Regular";
    std::vector<std::shared_ptr<FontFace>> found;
    const auto add = [&found](const std::shared_ptr<FontFace>& each) {
        if (each && std::ranges::find(found, each) == found.end()) found.push_back(each);
    };
    add(ownFace);
    add(FontFace::FindInstalled(face));
    add(FontFace::FindInstalled("NotoSans-Regular"));
    add(FontFace::FindInstalled(family + "Thai" + weight));
    add(FontFace::FindInstalled(family + "CJK" + weight, static_cast<uint32_t>(formsOfGlyphs)));
    add(FontFace::FindInstalled("NotoSansSymbols2-Regular"));
    add(FontFace::FindInstalled("DejaVuSans"));
    return found;
}

// Korean letters as strong as the others. What else their typeface holds is left to the one with all Chinese signs.
std::shared_ptr<FontFace> Font::FindHangulFace(char32_t codePoint) const {
    const bool isHangul =
        (codePoint >= 0xAC00 && codePoint <= 0xD7A3) || (codePoint >= 0x3131 && codePoint <= 0x318E);
    if (!isHangul) return nullptr;
    return FontFace::FindInstalled(face.ends_with("Bold") ? "NanumGothicBold" : "NanumGothic");
}

const Font::Glyph& Font::FindGlyph(char32_t codePoint) const {
    const std::vector<std::shared_ptr<FontFace>>& all = Faces();
    const auto [found, isNew] = glyphs.try_emplace(codePoint);
    Glyph& glyph = found->second;
    if (!isNew) return glyph;
    const auto isIn = [&](const std::shared_ptr<FontFace>& each) {
        glyph.index = each ? each->FindGlyph(codePoint) : 0;
        if (glyph.index == 0) return false;
        glyph.face = each.get();
        glyph.advance = each->GetAdvance(glyph.index);
        return true;
    };
    if (isIn(ownFace) || isIn(FindHangulFace(codePoint)) || std::ranges::any_of(all, isIn)) return glyph;
    // The box that the first face draws for what it does not know.
    if (all.empty()) return glyph;
    glyph.face = all.front().get();
    glyph.advance = glyph.face->GetAdvance(0);
    return glyph;
}

float Font::GetAscent() const { return Faces().empty() ? 1 : Faces().front()->GetAscent(); }

float Font::GetLineHeight() const { return Faces().empty() ? 1 : Faces().front()->GetLineHeight(); }

}  // namespace engine
