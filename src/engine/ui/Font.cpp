#include "engine/ui/Font.h"

#include "engine/assets/AssetLoaders.h"
#include "engine/platform/Log.h"
#include "engine/ui/FontFace.h"

namespace engine {

DESCRIBE_OBJECT(Font, Asset, face)

namespace {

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

const std::vector<std::shared_ptr<FontFace>>& Font::Faces() const {
    if (!faces.empty()) return faces;
    if (ownFace) faces.push_back(ownFace);
    for (const std::string& fallback :
         {face, std::string("NotoSans-Regular"), std::string("NotoSansThai-Regular"),
          std::string("wqy-microhei"), std::string("NotoSansSymbols2-Regular"), std::string("DejaVuSans")}) {
        std::shared_ptr<FontFace> found = fallback.empty() ? nullptr : FontFace::FindInstalled(fallback);
        if (found && std::find(faces.begin(), faces.end(), found) == faces.end())
            faces.push_back(std::move(found));
    }
    if (faces.empty()) {
        static const bool isTold = (Log::Error("No fonts are installed: texts do not show"), true);
        static_cast<void>(isTold);
    }
    return faces;
}

// Korean letters as strong as the others. What else their typeface holds is left to the one with all Chinese signs.
std::shared_ptr<FontFace> Font::FindHangulFace(char32_t codePoint) const {
    const bool isHangul =
        (codePoint >= 0xAC00 && codePoint <= 0xD7A3) || (codePoint >= 0x3131 && codePoint <= 0x318E);
    if (!isHangul) return nullptr;
    return FontFace::FindInstalled(face.ends_with("Bold") ? "NanumGothicBold" : "NanumGothic");
}

const Font::Glyph& Font::FindGlyph(char32_t codePoint) const {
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
    if (isIn(ownFace) || isIn(FindHangulFace(codePoint)) || std::ranges::any_of(Faces(), isIn)) return glyph;
    // The box that the first face draws for what it does not know.
    if (Faces().empty()) return glyph;
    glyph.face = Faces().front().get();
    glyph.advance = glyph.face->GetAdvance(0);
    return glyph;
}

float Font::GetAscent() const { return Faces().empty() ? 1 : Faces().front()->GetAscent(); }

float Font::GetLineHeight() const { return Faces().empty() ? 1 : Faces().front()->GetLineHeight(); }

}  // namespace engine
