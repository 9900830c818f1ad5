#include "data/tables/TableText.h"

#include <cstdint>
#include <optional>
#include <vector>

#include "data/tables/BinaryWriter.h"
#include "data/tables/TableReader.h"
#include "engine/text/ParseNumber.h"
#include "engine/text/Utf.h"

namespace {

std::vector<std::string_view> Cells(std::string_view line) {
    std::vector<std::string_view> cells = Split(line, '|');
    for (std::string_view& cell : cells) cell = Trimmed(cell);
    return cells;
}

template <class Number> Number NumberIn(std::string_view text) {
    if (const std::optional<Number> number = ParseNumber<Number>(text)) return *number;
    throw TableTextError("\"" + std::string(text) + "\" is no number that fits");
}

int16_t ParseMember(const TypeInfo& type, std::string_view text) {
    const EnumMember* member = type.FindMember(text.empty() ? "None" : text);
    if (member != nullptr) return static_cast<int16_t>(member->value);
    if (text.empty()) return 0;
    if (text.find_first_not_of("-0123456789") == text.npos) return NumberIn<int16_t>(text);
    throw TableTextError("\"" + std::string(text) + "\" is no " + std::string(type.name));
}

bool ParseBoolean(std::string_view text) {
    if (text == "true") return true;
    if (text.empty() || text == "false") return false;
    throw TableTextError("\"" + std::string(text) + "\" is neither true nor false");
}

void WriteCell(BinaryWriter& writer, const TypeInfo& type, std::string_view text) {
    switch (type.kind) {
        case TypeKind::Integer: writer.WriteInt32(text.empty() ? 0 : NumberIn<int32_t>(text)); break;
        case TypeKind::Enum: writer.WriteInt16(ParseMember(type, text)); break;
        case TypeKind::Float: writer.WriteSingle(text.empty() ? 0 : NumberIn<float>(text)); break;
        case TypeKind::Bool: writer.WriteBoolean(ParseBoolean(text)); break;
        case TypeKind::Text: writer.WriteString(text); break;
        default: throw std::logic_error("a design table cannot hold such a column");
    }
}

// Reads the lines one by one and writes a record for each row.
class Converter {
public:
    explicit Converter(const TypeInfo& record) : fields(record.AllFields()), common(fields.size()) {}

    void AddLine(std::string_view line) {
        if (line.empty() || line.front() == '#') return;
        const std::vector<std::string_view> cells = Cells(line);
        if (cells.front() == "*")
            SetCommonValues(cells);
        else if (FindField(cells.front()) != fields.size())
            SetColumns(cells);
        else
            AddRow(cells);
    }

    int32_t count = 0;
    BinaryWriter records;

private:
    size_t FindField(std::string_view name) const {
        size_t i = 0;
        while (i < fields.size() && fields[i]->name != name) i++;
        return i;
    }
    size_t RequireField(std::string_view name) const {
        const size_t i = FindField(name);
        if (i == fields.size()) throw TableTextError("there is no column \"" + std::string(name) + "\"");
        return i;
    }

    // "Column = value"
    void SetValue(std::string_view cell, std::vector<std::string_view>& values) const {
        if (cell.empty()) return;
        const size_t equals = cell.find('=');
        if (equals == cell.npos) throw TableTextError("\"" + std::string(cell) + "\" belongs to no column");
        values[RequireField(Trimmed(cell.substr(0, equals)))] = Trimmed(cell.substr(equals + 1));
    }

    void StartAnew() {
        common.assign(fields.size(), {});
        columns.clear();
    }

    void SetCommonValues(const std::vector<std::string_view>& cells) {
        if (!columns.empty()) StartAnew();
        for (size_t i = 1; i < cells.size(); i++) SetValue(cells[i], common);
    }

    void SetColumns(const std::vector<std::string_view>& names) {
        if (!columns.empty()) StartAnew();
        for (const std::string_view name : names) columns.push_back(RequireField(name));
    }

    void AddRow(const std::vector<std::string_view>& cells) {
        if (columns.empty()) throw TableTextError("the names of the columns are missing");
        std::vector<std::string_view> values = common;
        for (size_t i = 0; i < cells.size(); i++) {
            if (i >= columns.size())
                SetValue(cells[i], values);
            else if (!cells[i].empty())
                values[columns[i]] = cells[i];
        }
        for (size_t i = 0; i < fields.size(); i++) {
            std::string value(values[i]);
            if (const size_t id = value.find("{ID}"); id != value.npos) value.replace(id, 4, cells.front());
            WriteCell(records, fields[i]->type(), value);
        }
        count++;
    }

    const std::vector<const FieldInfo*> fields;
    std::vector<size_t> columns;           // indexes into `fields`
    std::vector<std::string_view> common;  // one value for each field
};

}  // namespace

std::string TableText::ToBinary(const TypeInfo& record, std::string_view text) {
    Converter converter(record);
    int lineNumber = 0;
    for (const std::string_view line : Split(text, '\n')) {
        lineNumber++;
        try {
            converter.AddLine(Trimmed(line));
        } catch (const TableTextError& error) {
            throw TableTextError("line " + std::to_string(lineNumber) + ": " + error.what());
        }
    }

    BinaryWriter file;
    file.WriteInt16(GDS_ManagerReader::dataType);
    file.WriteInt16(GDS_ManagerReader::minDataVersion);
    file.WriteInt32(converter.count);
    return file.bytes + converter.records.bytes;
}
