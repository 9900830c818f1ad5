#include <gtest/gtest.h>

#include "data/tables/AccountTables.h"
#include "data/tables/BinaryReader.h"
#include "data/tables/BinaryWriter.h"
#include "data/tables/MissionTables.h"
#include "data/tables/StoryTables.h"
#include "data/tables/TableReaders.h"
#include "engine/Testing.h"
#include "engine/platform/Files.h"

namespace {

using namespace std::string_literals;

const std::string emptyTable = "\xEA\x13\x01\x00\x00\x00\x00\x00"s;

std::string Header(int32_t count) {
    BinaryWriter writer;
    writer.WriteInt16(5098);
    writer.WriteInt16(1);
    writer.WriteInt32(count);
    return writer.bytes;
}
std::string Constant(int32_t id, std::string_view key, float value) {
    BinaryWriter writer;
    writer.WriteInt32(id);
    writer.WriteString(key);
    writer.WriteSingle(value);
    return writer.bytes;
}

// The name of the exception that a load ends with, or "" after a good one.
std::string Failure(GDS_ManagerReader& reader, const std::string& bytes) {
    try {
        reader.LoadDataFromMemory(bytes);
        return "";
    } catch (const NotMatchedDataTypeException& error) {
        return "type: "s + error.what();
    } catch (const NotMatchedVersionException& error) {
        return "version: "s + error.what();
    } catch (const EndOfDataException&) {
        return "end";
    } catch (const DuplicateKeyException& error) {
        return error.what();
    } catch (const BadFormatException&) {
        return "format";
    }
}

}  // namespace

TEST(TableReader, GoodAndDamagedFiles) {
    const std::string a = Constant(1, "a", 1), b = Constant(2, "b", 2);
    const std::string wrongType = "type: 데이터 타입이 맞지 않습니다.";
    const std::string wrongVersion = "version: 데이터 버젼이 낮습니다";
    const struct {
        const char* what;
        std::string bytes;
        std::string failure;
        size_t records;
    } cases[] = {
        {"empty table", emptyTable, "", 0},
        {"negative count", Header(-1) + a, "", 0},
        {"two records", Header(2) + a + b, "", 2},
        {"bytes behind the last record", Header(1) + a + b, "", 1},
        {"higher version", "\xEA\x13\x02\x00\x01\x00\x00\x00"s + a, "", 1},
        {"type code the wrong way round", "\x13\xEA\x01\x00\x00\x00\x00\x00"s, wrongType, 0},
        {"version 0", "\xEA\x13\x00\x00\x00\x00\x00\x00"s, wrongVersion, 0},
        {"negative version", "\xEA\x13\x00\x80\x00\x00\x00\x00"s, wrongVersion, 0},
        {"no bytes at all", "", "end", 0},
        {"ends in the header", emptyTable.substr(0, 6), "end", 0},
        {"count of three, two records", Header(3) + a + b, "end", 2},
        {"count of two thousand million", Header(2'000'000'000) + a, "end", 1},
        {"ends inside a record", Header(2) + a + b.substr(0, 7), "end", 1},
        {"text longer than the file", Header(1) + "\x01\x00\x00\x00\xFF\xFF\xFF\xFF\x0F"s + "key", "end", 0},
        {"endless length of a text", Header(1) + "\x01\x00\x00\x00\xFF\xFF\xFF\xFF\xFF\x01"s, "format", 0},
        {"same key twice", Header(3) + a + a + b, "GDS_Constance: another row has the key of 1,a,1", 1},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.what);
        GDS_ConstanceMgr reader;
        EXPECT_EQ(Failure(reader, test.bytes), test.failure);
        EXPECT_EQ(reader.DataList.size(), test.records);
    }
}

TEST(TableReader, SeveralFilesShareOneTableAndKeepTheirOrder) {
    GDS_ConstanceMgr reader;
    EXPECT_EQ(Failure(reader, Header(2) + Constant(9, "z", 1) + Constant(1, "a", 2)), "");
    EXPECT_EQ(Failure(reader, Header(2) + Constant(1, "m", 3) + Constant(2, "z", 4)),
              "GDS_Constance: another row has the key of 2,z,4");

    std::string order;
    for (const auto& [key, row] : reader.DataList) order += key;
    EXPECT_EQ(order, "zam");
    EXPECT_EQ(reader.Find("z")->Val, 1);
}

// Every kind of column: integers, enums beyond their members, booleans, texts longer than one byte can tell.
TEST(TableReader, ColumnsComeAsTheyAreStored) {
    const std::string longText(200, 'x');
    BinaryWriter writer;
    writer.WriteInt32(-5);
    writer.WriteString(longText);
    writer.WriteInt32(12);   // ActorID
    writer.WriteInt16(200);  // MissionType
    for (int i = 0; i < 3; i++) writer.WriteInt32(i);
    writer.WriteInt16(-1);  // ClearRewardType
    for (int i = 0; i < 4; i++) writer.WriteInt32(i);
    writer.bytes.push_back(2);  // ResetCount
    ASSERT_EQ(writer.bytes.substr(4, 2), "\xC8\x01");

    GDS_PersonalMissionMgr reader;
    reader.LoadDataFromMemory(Header(1) + writer.bytes);
    const DataRef<GDS_PersonalMission> row = reader.Find(-5);
    EXPECT_EQ(row->InName, longText);
    EXPECT_EQ(GetDebugString(*row), "-5," + longText + ",12,200,0,1,2,-1,0,1,2,3,True");
    EXPECT_EQ(reader.Find(5), nullptr);
}

TEST(TableReader, TablesOnDiskAreReadAndPrinted) {
    const TestWorld world;
    BinaryWriter rows;
    for (const char* key : {"late", "early"}) {
        rows.WriteInt32(7);
        rows.WriteString(key);
    }
    const std::string folder = Files::DataFolder();
    ASSERT_TRUE(Files::WriteAnywhere(folder + "/server.bytes", Header(2) + rows.bytes));

    GDS_LocalizeServerMgr reader;
    reader.LoadDataFile(folder + "/server.bytes");
    EXPECT_EQ(reader.Find("early")->ID, 7);
    reader.DumpTable(folder);
    EXPECT_EQ(
        Files::ReadAnywhere(folder + "/LocalizeServer.txt"),
        "-------------------------------- Dump Table = LocalizeServer -----------------------------------\n"
        "7,late\n"
        "7,early\n");
    EXPECT_THROW(reader.LoadDataFile(folder + "/none.bytes"), std::runtime_error);
}
