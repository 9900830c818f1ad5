#pragma once

#include "core/Game.h"

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include <tsl/ordered_map.h>

#include "data/DataRef.h"
#include "engine/Type.h"

// Failures of a table file, see also BinaryReader.h.
struct NotMatchedDataTypeException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct NotMatchedVersionException : std::runtime_error {
    using std::runtime_error::runtime_error;
};
struct DuplicateKeyException : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Reads the binary files of design tables: a type code, a version, the number of records, then the records with
// their columns in the order of their description.
class GDS_ManagerReader {
public:
    static constexpr int16_t dataType = 5098;
    static constexpr int16_t minDataVersion = 1;

    virtual ~GDS_ManagerReader() = default;

    // Adds the records of a whole file. Throws when the file is of another kind, damaged or holds a key that is
    // there already; the records before the failure stay.
    void LoadDataFromMemory(std::string_view bytes);

    virtual const TypeInfo& RecordType() const = 0;
    // In the order of the files.
    virtual std::vector<const void*> AllRecords() const = 0;

protected:
    virtual void* NewRecord() = 0;             // lives as long as the process
    virtual void AddRecord(void* record) = 0;  // throws DuplicateKeyException
};

// One table: its records by ID, or by KeyString when the key is a text, in the order of the file.
template <class Record, class Key = int32_t> class TableReader final : public GDS_ManagerReader {
public:
    using Records = tsl::ordered_map<Key, DataRef<Record>>;

    Records DataList;

    // Empty when there is none with that key.
    DataRef<Record> Find(const Key& key) const {
        const auto found = DataList.find(key);
        return found == DataList.end() ? nullptr : found->second;
    }

    const TypeInfo& RecordType() const override { return TypeOf<Record>(); }
    std::vector<const void*> AllRecords() const override {
        std::vector<const void*> records;
        for (const auto& [key, record] : DataList) records.push_back(record.Get());
        return records;
    }

private:
    void* NewRecord() override { return &MakePermanent<Record>(); }
    void AddRecord(void* record) override;
};

template <class Record, class Key> void TableReader<Record, Key>::AddRecord(void* record) {
    const Record* added = static_cast<const Record*>(record);
    const Key* key;
    if constexpr (std::is_same_v<Key, std::string>)
        key = &added->KeyString;
    else
        key = &added->ID;
    if (!DataList.emplace(*key, DataRef<Record>(added)).second)
        throw DuplicateKeyException("An item with the same key has already been added.");
}
