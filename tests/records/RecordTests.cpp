/*
 * Sends all known record types through the packed form and through JSON and expects the same
 * contents back, then checks the registries of tables and messages and the exact bytes of a new
 * record. The types are known just by their RecordInfo, so records are made, filled and compared
 * without naming a class. Two records count as equal when they pack to the same bytes.
 */
#include "base/Codec.hpp"
#include "records/Messages.hpp"
#include "records/protocol/account.hpp"
#include "records/Tables.hpp"
#include "tests/Main.hpp"
#include "tests/records/RandomRecord.hpp"

#include <set>

using namespace Shared;

namespace
{

// Every record type there is: design tables, messages, and whatever these refer to.
std::set<const RecordInfo*> AllRecords()
{
    std::set<const RecordInfo*> all;
    const auto add = [&all](const auto& self, const RecordInfo* record) -> void
    {
        // A type already in the set isn't entered again, which also ends the recursion where
        // records refer to each other.
        if (!record || !all.insert(record).second)
            return;
        self(self, record->Base);
        for (const FieldInfo& field : record->Fields)
            for (const TypeInfo* type = field.Type; type; type = type->Element)
                self(self, type->Record);
    };
    for (const TableInfo& table : Tables)
        add(add, table.Record);
    for (const MessageInfo& message : Messages)
        add(add, message.Record);
    return all;
}

std::string PackOf(const RecordInfo& info, const void* record)
{
    return PackValue({.Kind = TypeKind::Value, .Record = &info}, record);
}

} // namespace

TEST(Records, GoRoundInBothForms)
{
    // The fixed seed repeats the same contents in each run, so a failure can be reproduced.
    std::mt19937_64 random(7);
    const auto records = AllRecords();
    // Keeps the test from passing with an empty or shortened set.
    EXPECT_GT(records.size(), 900u);
    for (const RecordInfo* info : records)
    {
        const TypeInfo type{.Kind = TypeKind::Value, .Record = info};
        for (int i = 0; i < 6; ++i)
        {
            const auto record = info->New(), unpacked = info->New(), read = info->New();
            // The first of the six rounds leaves the record as New made it, the other five fill
            // it.
            if (i)
                FillRandomly(*info, record.get(), random);
            const std::string packed = PackOf(*info, record.get());
            ASSERT_TRUE(UnpackValue(type, unpacked.get(), packed)) << info->Name;
            ASSERT_EQ(PackOf(*info, unpacked.get()), packed) << info->Name;

            const std::string json = ValueToJson(type, record.get());
            ASSERT_TRUE(ValueFromJson(type, read.get(), json)) << info->Name << json;
            ASSERT_EQ(PackOf(*info, read.get()), packed) << info->Name << json;

            const auto cut = info->New();
            // The length is taken modulo the full size, so at least the last byte is missing, and
            // a cut message must be refused wherever it ends.
            ASSERT_FALSE(UnpackValue(type, cut.get(), std::string_view(packed).substr(0, random() % packed.size())));
        }
    }
}

TEST(Records, KnowTheirTablesAndMessages)
{
    // The exact numbers and the first and last names have to be changed along with the registries.
    ASSERT_EQ(Tables.size(), 475u);
    EXPECT_EQ(Tables.front().Name, "MstAbility");
    EXPECT_EQ(Tables.back().Json, "mst_world_map_place_quest_navigate");
    ASSERT_EQ(Messages.size(), 300u);
    EXPECT_EQ(FindMessage(106)->Record->Name, "ProtocolCmdLoginRequest");
    EXPECT_TRUE(FindMessage(1003)->IsEnciphered);
    EXPECT_FALSE(FindMessage(1004)->IsEnciphered);
    EXPECT_EQ(FindMessage(4106), nullptr);
}

TEST(Records, NewOnesPackAsNothingAndZero)
{
    const std::string packed = Pack(MakeRef<ProtocolCmdLoginRequest>());
    // In MessagePack a map of up to 15 entries starts with 0x80 plus their number, here 13.
    EXPECT_EQ(uint8_t(packed[0]), 0x80 + 13);
    // The zero time: the year 1 in the long form, offset 0.
    const std::string zero("\x92\xc7\x0c\xff\x00\x00\x00\x00\xff\xff\xff\xf1\x88\x6e\x09\x00\x00", 17);
    // The zero time contains zero bytes, so its length of 17 is given above; otherwise the string
    // would end at the first of them. 0xa9 announces a text of nine bytes, the field's name.
    EXPECT_NE(packed.find("\xa9Timestamp" + zero), std::string::npos);
}
