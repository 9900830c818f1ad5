#pragma once

#include "core/Game.h"

#include <cstdint>
#include <iterator>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/util/OrderedMap.h"
#include "data/tables/DataRef.h"
#include "engine/world/Type.h"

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

// Reads the binary files of design tables: a type code, a version, the number of records, then the records
// with their columns in the order of their description.
class GDS_ManagerReader {
public:
    static constexpr int16_t dataType = 5098;
    static constexpr int16_t minDataVersion = 1;

    virtual ~GDS_ManagerReader() = default;

    // Adds the records of a whole file. Throws when the file is of another kind, damaged or holds a key that
    // is there already; the records before the failure stay.
    void LoadDataFromMemory(std::string_view bytes);
    // For developers: the same from any file on disk, and the table as text, one line a record.
    void LoadDataFile(const std::string& path);
    void DumpTable(const std::string& folder) const;

    virtual const TypeInfo& RecordType() const = 0;
    // In the order of the files.
    virtual std::vector<const void*> AllRecords() const = 0;

protected:
    virtual void* NewRecord() = 0;             // lives as long as the process
    virtual void AddRecord(void* record) = 0;  // throws DuplicateKeyException
};

// A record as one line for developers: all its columns, with commas between them.
std::string GetDebugString(const TypeInfo& type, const void* record);
template <class Record> std::string GetDebugString(const Record& record) {
    return GetDebugString(TypeOf<Record>(), &record);
}

// The records of a table by key, in the order of the file. All tables share one kind of map inside, which spares
// the compiler sixty of them.
template <class Record, class Key> class TableRows {
    using Map = OrderedMap<Key, const void*>;

public:
    using value_type = std::pair<Key, DataRef<Record>>;

    class const_iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using value_type = TableRows::value_type;
        using difference_type = std::ptrdiff_t;
        using pointer = const value_type*;
        using reference = value_type;

        const_iterator() = default;
        explicit const_iterator(typename Map::const_iterator at) : at(at) {}
        value_type operator*() const {
            return {at->first, DataRef<Record>(static_cast<const Record*>(at->second))};
        }
        const_iterator& operator++() {
            ++at;
            return *this;
        }
        const_iterator operator++(int) { return const_iterator(at++); }
        bool operator==(const const_iterator& other) const { return at == other.at; }

    private:
        typename Map::const_iterator at;
    };

    const_iterator begin() const { return const_iterator(map.begin()); }
    const_iterator end() const { return const_iterator(map.end()); }
    size_t size() const { return map.size(); }
    bool empty() const { return map.empty(); }
    value_type back() const { return *const_iterator(--map.end()); }
    // Empty when there is none with that key.
    DataRef<Record> Find(const Key& key) const {
        const auto found = map.find(key);
        return DataRef<Record>(found == map.end() ? nullptr : static_cast<const Record*>(found->second));
    }

private:
    template <class, class> friend class TableReader;
    Map map;
};

// One table: its records by ID. When the key is a text, by KeyString, or by InName where there is none.
template <class Record, class Key = int32_t> class TableReader final : public GDS_ManagerReader {
public:
    using Records = TableRows<Record, Key>;

    Records DataList;

    DataRef<Record> Find(const Key& key) const { return DataList.Find(key); }

    const TypeInfo& RecordType() const override { return TypeOf<Record>(); }
    std::vector<const void*> AllRecords() const override {
        std::vector<const void*> records;
        for (const auto& [key, record] : DataList.map) records.push_back(record);
        return records;
    }

private:
    void* NewRecord() override { return &MakePermanent<Record>(); }
    void AddRecord(void* record) override;
};

template <class Record, class Key> void TableReader<Record, Key>::AddRecord(void* record) {
    const Record* added = static_cast<const Record*>(record);
    const Key* key;
    if constexpr (!std::is_same_v<Key, std::string>)
        key = &added->ID;
    else if constexpr (requires { added->KeyString; })
        key = &added->KeyString;
    else
        key = &added->InName;
    if (!DataList.map.emplace(*key, added).second)
        throw DuplicateKeyException(std::string(RecordType().name) + ": another row has the key of " +
                                    GetDebugString(*added));
}
