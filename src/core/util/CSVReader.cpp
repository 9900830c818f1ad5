#include "core/util/CSVReader.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/text/Utf.h"
#include "ui/Localized.h"

namespace {

std::string_view TextOf(const DataAsset& data) {
    std::string_view text = data.bytes;
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    return text;
}

// Breaks are CR LF, LF CR, LF or CR.
std::vector<std::string_view> SplitLines(std::string_view text) {
    std::vector<std::string_view> lines;
    while (true) {
        const size_t at = text.find_first_of("\r\n");
        lines.push_back(text.substr(0, at));
        if (at == std::string_view::npos) return lines;
        const bool isPair = at + 1 < text.size() && text[at + 1] != text[at] &&
                            (text[at + 1] == '\r' || text[at + 1] == '\n');
        text.remove_prefix(at + (isPair ? 2 : 1));
    }
}

// At commas that an even number of quotes follows, so never inside a quoted field.
std::vector<std::string> SplitFields(std::string_view line) {
    std::vector<std::string> fields;
    auto quotesAhead = std::count(line.begin(), line.end(), '"');
    size_t start = 0;
    for (size_t i = 0; i < line.size(); ++i) {
        if (line[i] == '"') --quotesAhead;
        if (line[i] == ',' && quotesAhead % 2 == 0) {
            fields.emplace_back(line.substr(start, i - start));
            start = i + 1;
        }
    }
    fields.emplace_back(line.substr(start));
    return fields;
}

std::string Unquoted(std::string field) {
    if (field.size() >= 2 && field.front() == '"' && field.back() == '"')
        field = field.substr(1, field.size() - 2);
    return Replaced(std::move(field), "\"\"", "\"");
}

}  // namespace

CSVReader::Rows CSVReader::Read(const std::string& file) {
    return Read(file, Resources::Load<DataAsset>(file));
}

CSVReader::Rows CSVReader::Read(const std::string& fileName, const Ref<DataAsset>& data) {
    if (!data) return nullptr;
    const Rows rows = MakeShared<std::vector<Row>>();
    try {
        ReadRows(TextOf(*data), *rows);
    } catch (const std::exception& error) {
        GameMgr::RestartGameForce(
            Localized("msg_title_read_file_error"),
            "'" + fileName + "' " + Localized("msg_read_csv_file_error") + "\n" + error.what());
    }
    return rows;
}

void CSVReader::ReadRows(std::string_view text, std::vector<Row>& rows) {
    const std::vector<std::string_view> lines = SplitLines(text);
    const std::vector<std::string> headers = SplitFields(lines[0]);
    for (size_t i = 1; i < lines.size(); ++i) {
        const std::vector<std::string> fields = SplitFields(lines[i]);
        if (IsEmptyValues(fields)) continue;
        Row row;
        for (size_t j = 0; j < headers.size() && j < fields.size(); ++j)
            row[headers[j]] = Unquoted(fields[j]);
        rows.push_back(std::move(row));
    }
}

bool CSVReader::IsEmptyValues(const std::vector<std::string>& values) {
    return std::ranges::all_of(values, &std::string::empty);
}

Shared<CSVReader::Row> CSVReader::ReadDic(const Ref<DataAsset>& data) {
    if (!data) return nullptr;
    const Shared<Row> result = MakeShared<Row>();
    const std::vector<std::string_view> lines = SplitLines(TextOf(*data));
    if (lines.size() < 2) return result;
    for (const std::string_view line : lines) {
        const std::vector<std::string> fields = SplitFields(line);
        if (!fields[0].empty()) result->emplace(fields[0], fields.size() > 1 ? fields[1] : std::string());
    }
    return result;
}
