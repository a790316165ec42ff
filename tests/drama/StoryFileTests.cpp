/*
 * Tests the way of a story from its bytes to a scene and back, and the helpers for its answers and
 * its text. ReadDocument turns bytes into JSON text, which is empty when they are refused, and
 * FromText makes a scene of that text, or none. KindsOf starts at the second step, so odd records
 * can be tried without packing them.
 */
#include "base/Codec.hpp"
#include "base/SafeFile.hpp"
#include "drama/file/DramaDataConversionUtil.hpp"
#include "drama/file/DramaSceneDataAssist.hpp"
#include "drama/file/DramaStringCleaner.hpp"
#include "engine/Platform.hpp"
#include "tests/drama/StoryFixture.hpp"

#include <filesystem>

namespace
{

std::string ReadDocument(const std::string& bytes) { return DramaSceneAssetUtil::LoadFromAsset(bytes); }
// The records go into the JSON as they stand, so a caller can close the list early and add a
// member, as the case with Setting does. No scene gives "none", a scene without commands an empty
// text.
std::string KindsOf(const char* records)
{
    const std::string file = std::string(R"({"Header": {}, "CommandRecords": )") + records + "}";
    const auto scene = App::DramaSceneData::FromText(file);
    std::string kinds;
    for (const auto& command : scene ? scene->CommandDatas : List<Ref<DramaCommandData>>())
        kinds += std::to_string(int32_t(command->Command)) + " ";
    return scene ? kinds : "none";
}

} // namespace

TEST(StoryFile, OfEveryStoryIsWrittenAsItWasRead)
{
    int count = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Folders::BuiltIn() + "/stories"))
        if (entry.path().extension() == ".bytes")
        {
            const std::string bytes = ReadWholeFile(entry.path()).value_or("");
            const auto scene = App::DramaSceneData::FromText(ReadDocument(bytes));
            ASSERT_TRUE(scene) << entry.path();
            EXPECT_GT(scene->CommandDatas.size(), 10u) << entry.path();
            EXPECT_EQ(DramaSceneAssetUtil::ToBytes(scene->ToFile()), bytes) << entry.path();
            ++count;
        }
    EXPECT_GT(count, 70) << "in two languages";
}

TEST(StoryFile, IsRefusedWhenItIsDamaged)
{
    std::string bytes = DramaSceneAssetUtil::ToBytes(App::DramaSceneData::Create()->ToFile());
    EXPECT_NE(ReadDocument(bytes), "");
    // Flips one bit in every seventh byte and also cuts the bytes off at the same place; at 0 the
    // cut leaves nothing at all.
    for (size_t i = 0; i < bytes.size(); i += 7)
    {
        std::string damaged = bytes;
        damaged[i] = char(damaged[i] ^ 0x20);
        EXPECT_EQ(ReadDocument(damaged), "") << i;
        EXPECT_EQ(ReadDocument(bytes.substr(0, i)), "") << i;
    }
}

TEST(StoryFile, LeavesOutWhatCantBeRead)
{
    // Kind 0 is dropped, while 25 and -1 stay, the latter even without data. Of two records of
    // kind 1, the one whose data is "no" goes; so do those with missing or null data, and a null
    // record.
    const std::pair<const char*, const char*> cases[] = {{"null", "none"}, {"[]", ""},
        {R"([{"Command": 0, "Data": "{}"}, {"Command": 25, "Data": "{}"}, {"Command": -1}])", "25 -1 "},
        {R"([{"Command": 1, "Data": "{}"}, {"Command": 1, "Data": "no"}, {"Command": 9, "Data": "{}"}])", "1 9 "},
        {R"([{"Command": 1}, {"Command": 1, "Data": "null"}, null, {"Command": 6, "Data": "{\"Items\": [null]}"}])",
            ""},
        {R"([{"Command": 8, "Data": "{\"Label\": 900, \"Control\": 77}"}])", "8 "}};
    for (const auto& [records, kinds] : cases)
        EXPECT_EQ(KindsOf(records), kinds) << records;
    EXPECT_EQ(KindsOf(R"([], "Setting": null)"), "");

    const auto scene =
        App::DramaSceneData::FromText(R"({"Header": {}, "CommandRecords": [{"Command": 2, "Data": "{}"}]})");
    EXPECT_TRUE(scene->CommandDatas[0]->Chara->FaceEffectFlag) << "what is missing is as in a new record";
    EXPECT_TRUE(scene->Setting->UseChoiceItemDisplayRead);
}

TEST(StoryFile, RemembersAnswersByTheirNumbers)
{
    using namespace DramaDataConversionUtil;
    const List<int32_t> ids = std::vector{12, 3, 12, 0, 100000};
    // Sorted, with 12 once; 0 and 100000 are left out.
    EXPECT_EQ(ConcatReadId(ids), "3:12");
    EXPECT_EQ(ConcatReadId(std::vector{3, 7}, std::vector{7, 9}), "7");
    // Splitting sorts too but keeps the second 7, and passes over what is empty, negative or no
    // number.
    EXPECT_EQ(SplitReadId("7:x:-2::3:7"), (std::vector{3, 7, 7}));
    EXPECT_EQ(ToDecimal(ToBinary(std::vector{1, 64, 65}, 0)), (std::vector{1, 64, 65}));
    EXPECT_EQ(ToBinary({}, 3).size(), 3u);
    auto many = List<int32_t>::Empty();
    for (int32_t id = 10000; id < 12000; ++id)
        many.push_back(id);
    // Five digits and a colon take 6, so 1666 numbers come to 6 * 1666 - 1 = 9995; one more would
    // make 10001.
    EXPECT_EQ(ConcatReadId(many).size(), 9995u) << "no number is cut in half";
}

TEST(StoryFile, CarriesOnlySomeMarkup)
{
    // The i tag goes and its text stays, and blanks at the end are cut. A lone angle bracket costs
    // the whole message.
    const std::pair<const char*, const char*> cases[] = {{"<b>a</b> <i>b</i>", "<b>a</b> b"},
        {"<color=#fff>a</color>\r\nb  \n", "<color=#fff>a</color>\nb"}, {"<br>a", "<br>a"}, {"a < b", ""}, {"", ""}};
    for (const auto& [message, clean] : cases)
        EXPECT_EQ(DramaStringCleaner::CleanMessage(message), clean) << message;
}
