#include "Names.hpp"
#include "Schema.hpp"

#include <bit>
#include <fstream>
#include <stdexcept>

namespace
{

struct Line
{
    Place At;
    int Depth = 0;
    std::vector<std::string> Words; // a text keeps its quotes
    std::vector<Line> Children;
};

struct Wrong : std::runtime_error
{
    using std::runtime_error::runtime_error;
};

std::string Unquoted(const std::string& word) { return word.substr(1, word.size() - 2); }

// Reads the words of a line one after the other.
class Words
{
public:
    explicit Words(const std::vector<std::string>& words, size_t at) : _words(words), _at(at) {}

    bool IsOver() const { return _at >= _words.size(); }
    const std::string& Peek() const { return IsOver() ? _none : _words[_at]; }
    bool Take(std::string_view word) { return Peek() == word && !IsOver() && ++_at; }
    template <class Fits>
    const std::string& Expect(const char* what, Fits fits)
    {
        if (IsOver() || !fits(Peek()))
            throw Wrong(std::string(what) + " expected");
        return _words[_at++];
    }
    void ExpectEnd() const
    {
        if (!IsOver())
            throw Wrong("unexpected: " + Peek());
    }

private:
    const std::vector<std::string>& _words;
    size_t _at;
    std::string _none;
};

Type ReadType(const std::string& text, size_t& at)
{
    const size_t end = std::min(text.find_first_of("<>,?", at), text.size());
    Type type{text.substr(at, end - at), {}, false};
    at = end;
    const auto is = [&](char sign) { return at < text.size() && text[at] == sign; };
    const int arguments = type.Name == "list" ? 1 : type.Name == "map" ? 2 : 0;
    for (int i = 0; i < arguments; ++i)
    {
        if (!is(i == 0 ? '<' : ','))
            throw Wrong(type.Name + " holds " + (arguments == 1 ? "one type" : "two types"));
        type.Arguments.push_back(ReadType(text, ++at));
    }
    if (arguments > 0 && !is('>'))
        throw Wrong(type.Name + " without its >");
    at += arguments > 0;
    if (arguments == 0 && !IsPlain(type.Name) && !IsTypeName(type.Name))
        throw Wrong("\"" + type.Name + "\" is no type");
    type.IsOptional = is('?');
    at += type.IsOptional;
    return type;
}

class Reader
{
public:
    explicit Reader(Schema& schema) : _schema(schema) {}

    void ReadFile(const std::filesystem::path& path, const std::string& file)
    {
        const bool isRegistry = path.stem() == "_registry";
        if (!isRegistry)
            _schema.Files.push_back(file);
        for (const Line& line : ReadLines(path, file + ".schema"))
            Guard(line, [&] { isRegistry ? ReadRegistered(line) : ReadDeclaration(line, file); });
    }

    void CheckRegistry()
    {
        for (const auto& [name, at] : _registered)
            if (!_declared.contains(name + "Record"))
                Report(at, name + "Record is not declared");
        for (const Declaration& type : _schema.Types)
            if (type.Is == Declaration::Kind::Table
                && (!type.Name.ends_with("Record") || !_registered.contains(type.Name.substr(0, type.Name.size() - 6))))
                Report(type.At, type.Name + " is not in the registry");
    }

private:
    void Report(const Place& at, std::string text) { _schema.Faults.push_back({at, std::move(text)}); }
    template <class Step>
    void Guard(const Line& line, Step step)
    {
        try
        {
            step();
        }
        catch (const Wrong& wrong)
        {
            Report(line.At, wrong.what());
        }
    }

    // ---- lines: two spaces a level

    std::vector<Line> ReadLines(const std::filesystem::path& path, const std::string& file)
    {
        std::ifstream stream(path);
        std::vector<Line> lines;
        std::string text;
        int number = 0;
        bool endsWell = false;
        for (int depth = -1; std::getline(stream, text);)
        {
            endsWell = !text.empty() && !stream.eof();
            Line line{{file, ++number}, 0, {}, {}};
            if (text.find_first_of("\t\r") != text.npos || text.ends_with(' '))
                Report(line.At, "a tab, or a space at the end");
            Guard(line, [&] { line.Words = ReadWords(text); });
            if (line.Words.empty())
                continue;
            const int indent = int(text.find_first_not_of(' '));
            line.Depth = indent / 2;
            if (indent % 2 != 0 || line.Depth > depth + 1)
            {
                Report(line.At, "wrong indent");
                continue;
            }
            depth = line.Depth;
            lines.push_back(std::move(line));
        }
        if (!endsWell)
            Report({file, number}, "the file ends with one line end");
        size_t at = 0;
        return TakeBlock(lines, at, 0);
    }

    static std::vector<Line> TakeBlock(std::vector<Line>& lines, size_t& at, int depth)
    {
        std::vector<Line> block;
        while (at < lines.size() && lines[at].Depth == depth)
        {
            block.push_back(std::move(lines[at++]));
            block.back().Children = TakeBlock(lines, at, depth + 1);
        }
        return block;
    }

    static std::vector<std::string> ReadWords(const std::string& text)
    {
        std::vector<std::string> words;
        for (size_t i = 0; (i = text.find_first_not_of(" \t\r", i)) != text.npos && text[i] != '#';)
        {
            const bool isQuoted = text[i] == '"';
            const size_t end =
                isQuoted ? text.find('"', i + 1) : std::min(text.find_first_of(" \t\r\"#", i), text.size());
            if (end == text.npos)
                throw Wrong("a quote without its end");
            words.push_back(text.substr(i, end + isQuoted - i));
            i = end + isQuoted;
        }
        return words;
    }

    // ---- declarations

    void ReadRegistered(const Line& line)
    {
        if (line.Words.size() != 1 || !line.Children.empty() || !IsTypeName(line.Words[0]))
            throw Wrong("one table name a line");
        if (!_registered.emplace(line.Words[0], line.At).second)
            throw Wrong(line.Words[0] + " stands here twice");
        _schema.Tables.push_back(line.Words[0]);
    }

    void ReadDeclaration(const Line& line, const std::string& file)
    {
        const std::string& kind = line.Words[0];
        Words words(line.Words, 1);
        if (kind == "targets")
            return ReadTargets(line, words);
        if (kind == "command")
            return ReadCommand(line, file, words);
        using Kind = Declaration::Kind;
        static const std::map<std::string, Kind> Kinds = {
            {"enum", Kind::Enumeration}, {"flags", Kind::Flags}, {"record", Kind::Record}, {"table", Kind::Table}};
        const auto found = Kinds.find(kind);
        if (found == Kinds.end())
            throw Wrong("unknown declaration: " + kind);
        Declaration type;
        type.Is = found->second;
        type.Name = words.Expect("a name in capitals", IsTypeName);
        type.Base = ReadBase(words);
        if (type.IsEnumeration())
            ReadMembers(line, type);
        else
        {
            if (type.Is == Kind::Table && !type.Base.empty())
                throw Wrong("a table has no base");
            ReadFields(line, type, true);
        }
        Declare(line, file, std::move(type));
    }

    static std::string ReadBase(Words& words)
    {
        const std::string base = words.Take(":") ? words.Expect("a type", [](const auto&) { return true; }) : "";
        words.ExpectEnd();
        return base;
    }

    void Declare(const Line& line, const std::string& file, Declaration type)
    {
        const auto [other, isNew] = _declared.emplace(type.Name, line.At);
        if (!isNew)
            throw Wrong(type.Name + " is declared at " + other->second.File + ":" + std::to_string(other->second.Line)
                + " already");
        type.At = line.At;
        type.File = file;
        _schema.Types.push_back(std::move(type));
    }

    void ReadMembers(const Line& line, Declaration& type)
    {
        if (type.Base == "int32" || (!type.Base.empty() && !IsWhole(type.Base)))
            throw Wrong(type.Base + " is no other whole number type");
        if (type.Base.empty())
            type.Base = "int32";
        for (const Line& child : line.Children)
            Guard(child, [&] { ReadMember(child, type); });
        if (type.Members.empty())
            throw Wrong(type.Name + " has no member");
    }

    static void ReadMember(const Line& line, Declaration& type)
    {
        const auto& words = line.Words;
        if (words.size() != 2 || !line.Children.empty() || !IsName(words[0]))
            throw Wrong("a member is a name and a number");
        if (!IsWholeNumber(words[1], type.Base))
            throw Wrong(words[1] + " is no " + type.Base);
        for (const auto& [name, value] : type.Members)
            if (name == words[0] || value == words[1])
                throw Wrong((name == words[0] ? name : value) + " stands in " + type.Name + " twice");
        const uint64_t bits = words[1][0] == '-' ? uint64_t(std::stoll(words[1])) : std::stoull(words[1]);
        if (type.Is == Declaration::Kind::Flags && std::popcount(type.Base.ends_with("32") ? uint32_t(bits) : bits) > 1)
            throw Wrong(words[1] + " is more than one bit");
        type.Members.emplace_back(words[0], words[1]);
    }

    void ReadTargets(const Line& line, Words& words)
    {
        const std::string name = words.Expect("a name in capitals", IsTypeName);
        TargetList list{line.At, words.Expect("an enumeration", IsTypeName), ReadTargetLines(line)};
        words.ExpectEnd();
        if (!_schema.SharedTargets.emplace(name, std::move(list)).second)
            throw Wrong(name + " is declared already");
    }

    std::map<std::string, std::string> ReadTargetLines(const Line& line)
    {
        std::map<std::string, std::string> targets;
        for (const Line& child : line.Children)
            if (child.Words.size() != 2 || !child.Children.empty()
                || !targets.emplace(child.Words[0], child.Words[1]).second)
                Report(child.At, "a target is a member, named once, and a type");
        return targets;
    }

    void ReadCommand(const Line& line, const std::string& file, Words& words)
    {
        Command command{line.At, words.Expect("a name in capitals", IsTypeName), {}, 0, false, false};
        command.Key = std::stoi(words.Expect("a key", IsNumberOf<uint16_t>));
        command.Path = Unquoted(words.Expect("a path", [](const auto& word) { return word[0] == '"'; }));
        if (words.Take("cipher"))
        {
            command.IsRequestEnciphered = !words.Take("response");
            command.IsResponseEnciphered = !command.IsRequestEnciphered || !words.Take("request");
        }
        words.ExpectEnd();
        for (const Command& other : _schema.Commands)
            if (std::abs(other.Key - command.Key) < 2)
                throw Wrong(other.Name + " has this key, too, or the next");

        for (const std::string half : {"Request", "Response"})
        {
            Declaration message;
            message.Name = "Protocol" + command.Name + half;
            message.Base = command.Name == "Cmd" ? "" : "ProtocolCmd" + half;
            for (const Line& child : line.Children)
                if (child.Words[0] == (half == "Request" ? "request" : "response"))
                    Guard(child,
                        [&]
                        {
                            Words rest(child.Words, 1);
                            if (const std::string base = ReadBase(rest); !base.empty())
                                message.Base = base;
                            ReadFields(child, message, false);
                        });
            Declare(line, file, std::move(message));
        }
        for (size_t i = 0; i < line.Children.size(); ++i)
            if (const auto& word = line.Children[i].Words[0];
                i > 1 || (word != "request" && word != "response") || (i == 1 && word == line.Children[0].Words[0]))
                Report(line.Children[i].At, "a command holds one request and one response");
        _schema.Commands.push_back(std::move(command));
    }

    // ---- fields and traits

    void ReadFields(const Line& line, Declaration& type, bool hasTraits)
    {
        std::vector<std::string> traits;
        for (const Line& child : line.Children)
            Guard(child,
                [&]
                {
                    if (hasTraits && ReadTrait(child, type))
                    {
                        if (!child.Children.empty() || std::count(traits.begin(), traits.end(), child.Words[0]) > 0)
                            throw Wrong(child.Words[0] + " stands here twice, or holds lines");
                        traits.push_back(child.Words[0]);
                        return;
                    }
                    Field field = ReadField(child);
                    if (type.Find(field.Name))
                        throw Wrong(field.Name + " stands here twice");
                    type.Fields.push_back(std::move(field));
                });
    }

    static bool ReadTrait(const Line& line, Declaration& type)
    {
        const std::string& word = line.Words[0];
        Words rest(line.Words, 1);
        if (type.Is == Declaration::Kind::Table)
        {
            if (word == "lookup")
                type.Lookup = rest.Expect("id or set", [](const auto& way) { return way == "id" || way == "set"; });
            else if (word != "development")
                return false;
        }
        else if (word == "merge" || word == "sort")
        {
            type.IsMerged = word == "merge";
            do
                type.MergeKeys.push_back(rest.Expect("a field", IsName));
            while (!rest.IsOver() && rest.Peek() != "if");
            if (rest.Take("if"))
                type.MergeIf = rest.Expect("a field", IsName);
        }
        else if (word == "value")
            type.IsValue = true;
        else if (word == "keeps")
            type.KeepsDefaults = true;
        else if (word != "clone")
            return false;
        rest.ExpectEnd();
        return true;
    }

    Field ReadField(const Line& line)
    {
        Words words(line.Words, 0);
        Field field;
        field.At = line.At;
        field.Name = words.Expect("a field", IsName);
        const std::string& type = words.Expect("a type", [](const auto&) { return true; });
        size_t at = 0;
        field.Is = ReadType(type, at);
        if (at != type.size())
            throw Wrong(type + " is no type");

        const auto isMark = [&field](const std::string& word)
        {
            return !field.HasMark(word)
                && (word == "key" || word == "unique" || word == "nonempty" || word == "nonzero" || word == "flag");
        };
        while (isMark(words.Peek()))
            field.Marks.push_back(words.Expect("a mark", isMark));
        field.IsKey = field.HasMark("key");
        if (words.Take("->"))
        {
            field.Reference = words.Expect("a record type", IsTypeName);
            field.HasCommonLookup = words.Take("common");
            field.HasClientLookup = words.Take("client");
        }
        if (words.Take("by"))
        {
            field.Selector = words.Expect("a field", IsName);
            if (IsTypeName(words.Peek()))
                field.SharedTargets = words.Expect("a list", IsTypeName);
            else
                field.Targets = ReadTargetLines(line);
        }
        if (words.Take("json"))
            field.Json = Unquoted(words.Expect("a key in quotes", [](const auto& key) { return key[0] == '"'; }));
        if (words.Take("="))
            field.Default = words.Expect("a value", [](const auto&) { return true; });
        words.ExpectEnd();
        if (!line.Children.empty() && field.Targets.empty())
            throw Wrong(field.Name + " holds lines");
        return field;
    }

    Schema& _schema;
    std::map<std::string, Place> _declared, _registered;
};

} // namespace

void Schema::Read(const std::filesystem::path& root)
{
    std::vector<std::filesystem::path> paths;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".schema")
            paths.push_back(entry.path());
    std::sort(paths.begin(), paths.end());

    Reader reader(*this);
    for (const auto& path : paths)
        reader.ReadFile(path, std::filesystem::relative(path, root).replace_extension().string());
    reader.CheckRegistry();
}
