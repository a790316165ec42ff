#include "base/Json.hpp"
#include "base/SafeFile.hpp"
#include "tests/Main.hpp"

#include <filesystem>
#include <map>
#include <regex>
#include <set>

using namespace Shared;

namespace
{

// How many values a call gives, from the brace before the first to the brace behind the last.
int CountValues(std::string_view code)
{
    int depth = 0, count = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < code.size(); ++i)
    {
        const char c = code[i];
        if (c == '"' && code[i - 1] != '\\')
            isQuoted = !isQuoted;
        if (isQuoted)
            continue;
        depth += c == '{' || c == '(' ? 1 : c == '}' || c == ')' ? -1 : 0;
        count += c == ',' && depth == 1;
        if (depth == 0)
            return count + 1;
    }
    return -1;
}

std::set<int> Places(const std::string& text)
{
    static const std::regex place(R"(\{(\d+))");
    std::set<int> places;
    for (std::sregex_iterator found(text.begin(), text.end(), place), end; found != end; ++found)
        places.insert(std::stoi((*found)[1]));
    return places;
}

} // namespace

TEST(Message, HasPlacesForWhatTheCodeFillsIn)
{
    const Json table = Json::Parse(*ReadWholeFile("content/tables/MstMessage.json"), "MstMessage.json");
    std::map<std::string, std::string> texts;
    for (const Json& row : table.Items())
    {
        const Json& text = *row.Find("Ja");
        const Json* english = text.Find("en"); // none where both languages write the same
        texts[row.Find("MsgType")->Text()] = (english ? *english : text).Text();
    }

    const std::regex call(R"(Message(?:::Get)?\(\s*MstMessageTypeEnum::(\w+)(,\s*(?=\{)|\)))");
    int count = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator("src"))
    {
        if (file.path().extension() != ".cpp")
            continue;
        const std::string code = *ReadWholeFile(file.path());
        for (std::sregex_iterator found(code.begin(), code.end(), call), end; found != end; ++found, ++count)
        {
            std::set<int> filled;
            if ((*found)[2] != ")")
                for (int i = CountValues(std::string_view(code).substr(size_t(found->position(0) + found->length(0))));
                    i > 0;)
                    filled.insert(--i);
            const auto text = texts.find((*found)[1]);
            ASSERT_NE(text, texts.end()) << file.path() << ": " << (*found)[1];
            EXPECT_EQ(Places(text->second), filled) << file.path() << ": " << (*found)[1] << ", " << text->second;
        }
    }
    EXPECT_GT(count, 100);
}
