#include "Schema.hpp"

#include <algorithm>
#include <fstream>
#include <stdexcept>

namespace
{

struct Line
{
    int Depth = 0, Number = 0;
    std::vector<std::string> Words; // a text keeps its quotes
};

std::vector<Line> ReadLines(const std::filesystem::path& path)
{
    std::ifstream file(path);
    std::vector<Line> lines;
    std::string text;
    for (int number = 1; std::getline(file, text); ++number)
    {
        Line line{int(text.find_first_not_of(' ')) / 2, number, {}};
        for (size_t i = 0; i < text.size();)
        {
            if (text[i] == '#')
                break;
            if (text[i] == ' ')
            {
                ++i;
                continue;
            }
            const size_t end = text[i] == '"' ? text.find('"', i + 1) + 1 : std::min(text.find(' ', i), text.size());
            line.Words.push_back(text.substr(i, end - i));
            i = end;
        }
        if (!line.Words.empty())
            lines.push_back(std::move(line));
    }
    return lines;
}

std::string Unquoted(const std::string& word) { return word.substr(1, word.size() - 2); }

Type ReadType(const std::string& text, size_t& at)
{
    const size_t end = std::min(text.find_first_of("<>,?", at), text.size());
    Type type{text.substr(at, end - at), {}, false};
    at = end;
    if (at < text.size() && text[at] == '<')
    {
        do
            type.Arguments.push_back(ReadType(text, ++at));
        while (text.at(at) == ',');
        ++at;
    }
    if (at < text.size() && text[at] == '?')
    {
        type.IsOptional = true;
        ++at;
    }
    return type;
}

Field ReadField(const Line& line)
{
    size_t at = 0;
    Field field{line.Words.at(0), ReadType(line.Words.at(1), at), {}, {}, {}, false, false, false, {}, {}, {}, {}};
    for (size_t i = 2; i < line.Words.size(); ++i)
    {
        const std::string& word = line.Words[i];
        if (word == "key")
            field.IsKey = true;
        else if (word == "->")
            field.Reference = line.Words.at(++i);
        else if (word == "common")
            field.HasCommonLookup = true;
        else if (word == "client")
            field.HasClientLookup = true;
        else if (word == "json")
            field.Json = Unquoted(line.Words.at(++i));
        else if (word == "=")
            field.Default = line.Words.at(++i);
        else if (word == "by")
        {
            field.Selector = line.Words.at(++i);
            if (i + 1 < line.Words.size() && std::isupper(uint8_t(line.Words[i + 1][0])))
                field.SharedTargets = line.Words[++i];
        }
        else
            field.Marks.push_back(word);
    }
    return field;
}

bool ReadTrait(const Line& line, Declaration& type)
{
    const std::string& word = line.Words[0];
    if (word == "merge" || word == "sort")
    {
        type.IsMerged = word == "merge";
        for (size_t i = 1; i < line.Words.size(); ++i)
            if (line.Words[i] == "if")
                type.MergeIf = line.Words.at(++i);
            else
                type.MergeKeys.push_back(line.Words[i]);
    }
    else if (word == "lookup")
        type.Lookup = line.Words.at(1);
    else if (word == "value")
        type.IsValue = true;
    else if (word == "keeps")
        type.KeepsDefaults = true;
    else if (word != "clone" && word != "development")
        return false;
    return true;
}

} // namespace

std::string ToSnakeCase(const std::string& name)
{
    std::string snake;
    for (const char c : name)
    {
        if (std::isupper(uint8_t(c)) && !snake.empty())
            snake += '_';
        snake += char(std::tolower(uint8_t(c)));
    }
    return snake;
}

bool Field::HasMark(std::string_view mark) const { return std::find(Marks.begin(), Marks.end(), mark) != Marks.end(); }

std::string Declaration::Holder() const
{
    const size_t dot = Name.rfind('.');
    return dot == std::string::npos ? "" : Name.substr(0, dot);
}

std::string Declaration::LastName() const { return Name.substr(Name.rfind('.') + 1); }

Schema::Schema(const std::filesystem::path& root)
{
    std::vector<std::filesystem::path> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".schema")
            paths.push_back(entry.path());
    std::sort(paths.begin(), paths.end());

    for (const auto& path : paths)
    {
        const std::string file = std::filesystem::relative(path, root).replace_extension().string();
        const std::vector<Line> lines = ReadLines(path);
        if (path.stem() == "_registry")
        {
            for (const Line& line : lines)
                Tables.push_back(line.Words[0]);
            continue;
        }
        Files.push_back(file);
        Declaration* type = nullptr;
        std::map<std::string, std::string>* targets = nullptr; // that the next lines belong to
        for (const Line& line : lines)
        {
            const auto& words = line.Words;
            const bool hasBase = words.size() > 2 && words[words.size() - 2] == ":";
            if (line.Depth == 0 && words[0] == "command")
            {
                const bool isEnciphered = words.size() > 4;
                const std::string half = words.size() > 5 ? words[5] : "";
                Commands.push_back({words[1], Unquoted(words[3]), std::stoi(words[2]),
                    isEnciphered && half != "response", isEnciphered && half != "request"});
                for (const char* end : {"Request", "Response"})
                {
                    Declaration& message = Types.emplace_back();
                    message.Name = "Protocol" + words[1] + end;
                    message.File = file;
                    message.Base = words[1] == "Cmd" ? "" : std::string("ProtocolCmd") + end;
                }
                type = nullptr;
            }
            else if (line.Depth == 0)
            {
                type = nullptr;
                targets = words[0] == "targets" ? &SharedTargets[words[1]] : nullptr;
                if (targets)
                    continue;
                type = &Types.emplace_back();
                type->Is = words[0] == "enum" ? Declaration::Kind::Enumeration
                    : words[0] == "flags"     ? Declaration::Kind::Flags
                    : words[0] == "table"     ? Declaration::Kind::Table
                                              : Declaration::Kind::Record;
                type->Name = words[1];
                type->File = file;
                type->Base = hasBase ? words.back() : type->IsEnumeration() ? "int32" : "";
            }
            else if (line.Depth == 1 && !type && !Commands.empty() && (words[0] == "request" || words[0] == "response"))
            {
                Declaration& message = Types[Types.size() - (words[0] == "request" ? 2 : 1)];
                if (hasBase)
                    message.Base = words.back();
            }
            else if (line.Depth == 2 && !type && !Types.empty() && Types.back().Name.starts_with("Protocol"))
            {
                // The half that this field belongs to stands above it.
                size_t above = size_t(&line - lines.data());
                while (lines[above].Depth != 1)
                    --above;
                Types[Types.size() - (lines[above].Words[0] == "request" ? 2 : 1)].Fields.push_back(ReadField(line));
            }
            else if (targets && !type)
                targets->emplace(words[0], words[1]);
            else if (line.Depth == 2 && type && !type->Fields.empty())
                type->Fields.back().Targets.emplace(words[0], words[1]);
            else if (line.Depth == 1 && type && type->IsEnumeration())
                type->Members.emplace_back(words[0], words[1]);
            else if (line.Depth == 1 && type && !ReadTrait(line, *type))
                type->Fields.push_back(ReadField(line));
        }
    }
    for (size_t i = 0; i < Types.size(); ++i)
        if (!_byName.emplace(Types[i].Name, i).second)
            throw std::runtime_error(Types[i].Name + " is declared twice");
}

const Declaration* Schema::Find(const std::string& name) const
{
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : &Types[found->second];
}
