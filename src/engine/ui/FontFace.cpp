#include "engine/ui/FontFace.h"

#include <filesystem>
#include <map>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <harfbuzz/hb.h>

namespace engine {

namespace {

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// File name without extension → path, of everything below the system's font folders.
const std::unordered_map<std::string, std::filesystem::path>& InstalledFiles() {
    static const auto files = [] {
        std::unordered_map<std::string, std::filesystem::path> result;
        std::error_code error;
        for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"}) {
            for (auto at = std::filesystem::recursive_directory_iterator(folder, error);
                 !error && at != std::filesystem::recursive_directory_iterator(); at.increment(error)) {
                const std::string extension = at->path().extension().string();
                if (extension == ".ttf" || extension == ".otf" || extension == ".ttc")
                    result.emplace(at->path().stem().string(), at->path());
            }
            error.clear();
        }
        return result;
    }();
    return files;
}

}  // namespace

std::shared_ptr<FontFace> FontFace::Open(const std::string& bytes) {
    return Open(hb_blob_create(bytes.data(), static_cast<unsigned>(bytes.size()), HB_MEMORY_MODE_DUPLICATE,
                               nullptr, nullptr),
                0);
}

std::shared_ptr<FontFace> FontFace::Open(hb_blob_t* file, uint32_t place) {
    static uint32_t lastId = 0;
    std::shared_ptr<FontFace> result(new FontFace());
    result->file = file;
    result->place = place;
    unsigned size = 0;
    const char* const bytes = hb_blob_get_data(file, &size);
    if (Library() == nullptr ||
        FT_New_Memory_Face(Library(), reinterpret_cast<const FT_Byte*>(bytes), static_cast<FT_Long>(size),
                           static_cast<FT_Long>(place), &result->face) != 0)
        return nullptr;
    if (!FT_IS_SCALABLE(result->face) || result->face->units_per_EM == 0) return nullptr;

    const float em = static_cast<float>(result->face->units_per_EM);
    result->id = ++lastId;
    result->ascent = static_cast<float>(result->face->ascender) / em;
    result->lineHeight = static_cast<float>(result->face->ascender - result->face->descender) / em;
    return result;
}

std::shared_ptr<FontFace> FontFace::FindInstalled(const std::string& fileName, uint32_t place) {
    static std::map<std::pair<std::string, uint32_t>, std::shared_ptr<FontFace>> opened;
    const auto [found, isNew] = opened.try_emplace({fileName, place});
    if (const auto file = InstalledFiles().find(fileName); isNew && file != InstalledFiles().end())
        found->second = Open(hb_blob_create_from_file(file->second.c_str()), place);  // mapped, not read
    return found->second;
}

FontFace::~FontFace() {
    hb_font_destroy(shaper);
    if (face != nullptr) FT_Done_Face(face);
    hb_blob_destroy(file);
}

uint32_t FontFace::FindGlyph(char32_t codePoint) const { return FT_Get_Char_Index(face, codePoint); }

float FontFace::GetAdvance(uint32_t glyph) const {
    FT_Fixed advance = 0;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_SCALE) == 0) advance = face->glyph->metrics.horiAdvance;
    return static_cast<float>(advance) / static_cast<float>(face->units_per_EM);
}

std::vector<FontFace::Shaped> FontFace::Shape(std::u32string_view text) const {
    if (shaper == nullptr) {
        hb_face_t* const own = hb_face_create(file, place);
        shaper = hb_font_create(own);
        hb_face_destroy(own);
    }
    const std::unique_ptr<hb_buffer_t, void (*)(hb_buffer_t*)> buffer(hb_buffer_create(), &hb_buffer_destroy);
    const int length = static_cast<int>(text.size());
    hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(text.data()), length, 0, length);
    hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer.get());
    hb_shape(shaper, buffer.get(), nullptr, 0);

    unsigned count = 0;
    const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
    const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
    const auto part = [this](hb_position_t units) { return static_cast<float>(units) / face->units_per_EM; };
    std::vector<Shaped> shaped;
    for (unsigned i = 0; i < count; ++i)
        shaped.push_back({glyphs[i].codepoint, glyphs[i].cluster, part(places[i].x_advance),
                          part(places[i].x_offset), part(places[i].y_offset)});
    return shaped;
}

FontFace::Picture FontFace::Render(uint32_t glyph, int32_t pixelSize, bool bold, float shift) const {
    Picture picture;
    if (FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(pixelSize)) != 0 ||
        FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0)
        return picture;
    const FT_GlyphSlot slot = face->glyph;
    if (slot->format != FT_GLYPH_FORMAT_OUTLINE) return picture;
    if (bold) FT_Outline_Embolden(&slot->outline, pixelSize * 64 / 24);
    FT_Outline_Translate(&slot->outline, static_cast<FT_Pos>(shift * 64), 0);
    if (FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) != 0) return picture;

    const FT_Bitmap& bitmap = slot->bitmap;
    picture.left = slot->bitmap_left;
    picture.top = slot->bitmap_top;
    picture.width = static_cast<int32_t>(bitmap.width);
    picture.height = static_cast<int32_t>(bitmap.rows);
    for (uint32_t row = 0; row < bitmap.rows; ++row) {
        const uint8_t* from = bitmap.buffer + static_cast<ptrdiff_t>(row) * bitmap.pitch;
        picture.coverage.insert(picture.coverage.end(), from, from + bitmap.width);
    }
    return picture;
}

}  // namespace engine
