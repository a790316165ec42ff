#include "tests/OwnFolder.hpp"
#include "tools/schemac/Schema.hpp"

#include <fstream>

namespace
{

const std::string Sound = R"(enum Kind
  None 0
  Crab 1
flags Marks
  Seen 1
  Won 2
targets KindTarget Kind
  Crab MstCrabRecord
record Crew
  Id int64
  Names list<text?> = {}
  Ids map<int64,Crew>
  merge Id
record Ferry : Crew
  Speed float32 = 1.5
table MstCrabRecord
  Id int64 key nonzero
  Name text nonempty
  Other int64 -> MstCrabRecord client # of its kind
  Kind Kind
  Guest int64 by Kind KindTarget
  Host int64 by Kind
    Crab MstCrabRecord
  lookup id
command Cmd 999 ""
command Go 1001 "api/Go" cipher request
  request
    CrabId int64
  response
)";

std::string FindFaults(const std::string& text)
{
    const OwnFolder own;
    const std::filesystem::path folder = own;
    std::ofstream(folder / "crew.schema") << text;
    std::ofstream(folder / "_registry.schema") << "MstCrab\n";
    std::string faults;
    for (const SchemaFault& fault : Schema(folder).Faults)
        faults += std::to_string(fault.At.Line) + ": " + fault.Text + "\n";
    return faults;
}

} // namespace

TEST(Schema, TellsWhatIsWrongAndWhere)
{
    EXPECT_EQ(FindFaults(Sound), "");
    struct
    {
        std::string Piece, Instead, Faults;
    } const cases[] = {
        {"  Crab 1", "  Crab 1 ", "3: a tab, or a space at the end\n"},
        {"  Crab 1", "   Crab 1", "3: wrong indent\n"},
        {"= {}", "json \"names", "11: a quote without its end\n"},
        {"  response\n", "  response\n\n", "30: the file ends with one line end\n"},
        {"enum Kind", "enumeration Kind", "1: unknown declaration: enumeration\n"},
        {"record Ferry", "record Crew", "14: Crew is declared at crew.schema:9 already\n"},
        {"  Crab 1", "  Crab 0", "3: 0 stands in Kind twice\n"},
        {"  Crab 1", "  Crab 00", "3: 00 is no int32\n"},
        {"  Crab 1", "  Crab 3000000000", "3: 3000000000 is no int32\n"},
        {"  Won 2", "  Won 3", "6: 3 is more than one bit\n"},
        {"list<text?>", "list<text?", "11: list without its >\n"},
        {"map<int64,Crew>", "map<int64>", "12: map holds two types\n"},
        {"Id int64 key nonzero", "Id int64 key noneof", "17: unexpected: noneof\n"},
        {"Id int64 key nonzero", "Id int64 key key", "17: unexpected: key\n"},
        {"  merge Id", "  merge Idle", "9: Idle is no field\n"},
        {"  Speed", "  Id", "14: Id stands in the base Crew, too\n"},
        {": Crew", ": Boat", "14: the base Boat is not declared\n"},
        {"= 1.5", "= fast", "15: fast is no value of float32\n"},
        {"Name text nonempty", "Name text", ""},
        {"Name text nonempty", "Names text nonempty", "16: a table has Name text\n"},
        {"Other int64", "Other int32", "19: a reference is an int64\n"},
        {"-> MstCrabRecord", "-> MstGullRecord",
            "19: MstGullRecord is no table\n19: no reference lookup without a lookup of MstGullRecord\n"},
        {"Kind KindTarget\n", "Kind OtherTarget\n", "7: no field uses KindTarget\n21: OtherTarget is no target list\n"},
        {"    Crab MstCrabRecord", "    Gull MstCrabRecord", "22: Gull is no member of Kind\n"},
        {"lookup id", "lookup set", "16: no set lookup with 1 key fields\n"},
        {"table MstCrabRecord", "table MstGullRecord",
            "1: MstCrabRecord is not declared\n16: MstGullRecord is not in the registry\n"},
        {"  response\n", "  response\n  answer\n", "30: a command holds one request and one response\n"},
        {"  response\n", "  response\ncommand Stay 1002 \"\"\n", "30: Go has this key, too, or the next\n"},
    };
    for (const auto& [piece, instead, faults] : cases)
    {
        std::string text = Sound;
        ASSERT_NE(text.find(piece), text.npos) << piece;
        text.replace(text.find(piece), piece.size(), instead);
        EXPECT_EQ(FindFaults(text), faults) << instead;
    }
}
