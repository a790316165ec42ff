#include "Writer.hpp"

#include <algorithm>
#include <fstream>
#include <functional>
#include <iostream>
#include <set>
#include <sstream>

namespace
{

using Kind = Declaration::Kind;

const std::map<std::string, std::string> PlainTypes = {{"int32", "int32_t"}, {"int64", "int64_t"},
    {"uint32", "uint32_t"}, {"uint64", "uint64_t"}, {"bool", "bool"}, {"float32", "float"}, {"float64", "double"},
    {"text", "Text"}, {"bytes", "Bytes"}, {"time", "Time"}, {"span", "Span"}};

std::string Replace(std::string text, const std::string& what, const std::string& by)
{
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}

// Always qualified: about forty fields carry the name of their own type.
std::string Qualified(const std::string& name) { return "Shared::" + Replace(name, ".", "::"); }

std::string Identifier(const std::string& name) { return Replace(name, ".", "_"); }

class Writer
{
public:
    Writer(const Schema& schema, const std::filesystem::path& folder) : _schema(schema), _folder(folder / "records") {}

    void Write()
    {
        for (const std::string& file : _schema.Files)
        {
            WriteNames(file);
            WriteHeader(file);
            WriteSource(file);
        }
        WriteTables();
        WriteMessages();
        WriteLookups();
    }

private:
    void Save(const std::string& name, const std::string& text) const
    {
        const std::filesystem::path path = _folder / name;
        std::ifstream old(path);
        if (old && std::string(std::istreambuf_iterator<char>(old), {}) == text)
            return;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }

    std::string TypeName(const Type& type) const
    {
        std::string name;
        if (const auto plain = PlainTypes.find(type.Name); plain != PlainTypes.end())
            name = std::isupper(uint8_t(plain->second[0])) ? "Shared::" + plain->second : plain->second;
        else if (type.Name == "list")
            name = "Shared::List<" + TypeName(type.Arguments[0]) + ">";
        else if (type.Name == "map")
            name = "Shared::Map<" + TypeName(type.Arguments[0]) + ", " + TypeName(type.Arguments[1]) + ">";
        else
        {
            const Declaration* found = _schema.Find(type.Name);
            if (!found)
                throw std::runtime_error("no type " + type.Name);
            name = Qualified(type.Name);
            if (!found->IsEnumeration() && !found->IsValue)
                name = "Shared::Ref<" + name + ">";
        }
        return type.IsOptional ? "std::optional<" + name + ">" : name;
    }

    // What a new record's member starts as.
    std::string Initial(const Field& field) const
    {
        const Declaration* type = _schema.Find(field.Is.Name);
        const std::string& value = field.Default;
        const bool isHolder =
            field.Is.Name == "list" || field.Is.Name == "map" || field.Is.Name == "text" || field.Is.Name == "bytes";
        if (field.Is.IsOptional)
            return "";
        if (value.empty() && type)
            return type->IsEnumeration() ? "{}" : "";
        if (value.empty())
            return isHolder || field.Is.Name == "time" || field.Is.Name == "span" ? ""
                : field.Is.Name == "bool"                                         ? " = false"
                                                                                  : " = 0";
        if (value == "{}" || value == "\"\"")
            return isHolder ? " = " + TypeName(field.Is) + "::Empty()"
                            : " = Shared::MakeRef<" + Qualified(field.Is.Name) + ">()";
        if (type && type->IsEnumeration())
            return " = " + Qualified(field.Is.Name) + "::" + value;
        if (value[0] == '{')
            return " = " + TypeName(field.Is) + value;
        return " = " + value + (field.Is.Name == "float32" ? "f" : "");
    }

    static void ForEachName(const Type& type, const std::function<void(const std::string&)>& visit)
    {
        visit(type.Name);
        for (const Type& argument : type.Arguments)
            ForEachName(argument, visit);
    }

    // The types that must be complete before this one.
    std::set<std::string> Needs(const Declaration& type) const
    {
        std::set<std::string> needs;
        const auto add = [&](const std::string& name, bool isWhole)
        {
            const Declaration* found = _schema.Find(name);
            if (found && (isWhole || found->IsValue || !found->Holder().empty()))
                needs.insert(name);
        };
        if (!type.Base.empty() && !type.IsEnumeration())
            add(type.Base, true);
        for (const Field& field : type.Fields)
            ForEachName(field.Is, [&](const std::string& name) { add(name, !field.Default.empty()); });
        return needs;
    }

    // ---- forward declarations

    static std::string Forward(const Declaration& type)
    {
        return type.IsEnumeration() ? "enum class " + type.Name + " : " + PlainTypes.at(type.Base) + ";\n"
                                    : "struct " + type.Name + ";\n";
    }

    // By name alone, for who doesn't look into them: what a schema file declares, in a header of its own.
    void WriteNames(const std::string& file) const
    {
        std::set<std::string> lines;
        for (const Declaration* type : Of(file))
            if (type->Holder().empty())
                lines.insert(Forward(*type));
        std::ostringstream out;
        out << "// Made from schema/" << file << ".schema: its records and enumerations by name.\n#pragma once\n"
            << "#include <cstdint>\n\nnamespace Shared\n{\n\n";
        for (const std::string& line : lines)
            out << line;
        out << "\n} // namespace Shared\n";
        Save(file + "_names.hpp", out.str());
    }

    // Whatever a file holds or names, and nothing else: a new type shall build only those anew who have to do with it.
    std::string Forwards(const std::string& file) const
    {
        std::set<std::string> named;
        const auto add = [&](const std::string& name)
        {
            const Declaration* found = _schema.Find(name);
            if (found && found->Holder().empty())
                named.insert(Forward(*found));
        };
        for (const Declaration* type : Of(file))
        {
            add(type->Name);
            for (const Field& field : type->Fields)
                ForEachName(field.Is, add);
        }
        std::string lines;
        for (const std::string& line : named)
            lines += line;
        return lines.empty() ? "" : lines + "\n";
    }

    std::vector<const Command*> CommandsOf(const std::string& file) const
    {
        std::vector<const Command*> commands;
        for (const Command& command : _schema.Commands)
            if (_schema.Find("Protocol" + command.Name + "Request")->File == file)
                commands.push_back(&command);
        return commands;
    }

    // ---- a file's header

    void WriteEnumeration(std::ostream& out, const Declaration& type, const std::string& indent) const
    {
        out << indent << "enum class " << type.LastName() << " : " << PlainTypes.at(type.Base) << "\n"
            << indent << "{\n";
        for (const auto& [name, value] : type.Members)
            out << indent << "    " << name << " = "
                << (value == "-9223372036854775808" ? "INT64_MIN"
                           : value == "-2147483648" ? "INT32_MIN"
                                                    : value)
                << ",\n";
        out << indent << "};\n";
    }

    std::vector<const Declaration*> Nested(const std::string& holder, const std::string& file) const
    {
        std::vector<const Declaration*> nested;
        for (const Declaration& type : _schema.Types)
            if (type.Holder() == holder && type.File == file)
                nested.push_back(&type);
        // Enumerations first, then whatever the others need.
        std::stable_partition(nested.begin(), nested.end(), [](const auto* type) { return type->IsEnumeration(); });
        std::vector<const Declaration*> sorted;
        const std::function<void(const Declaration*)> place = [&](const Declaration* type)
        {
            if (std::find(sorted.begin(), sorted.end(), type) != sorted.end())
                return;
            std::vector<const Declaration*> parts{type};
            for (size_t i = 0; i < parts.size(); ++i) // a holder needs what its nested types need
            {
                for (const std::string& need : Needs(*parts[i]))
                    for (const Declaration* other : nested)
                        if (other != type && (need == other->Name || need.starts_with(other->Name + ".")))
                            place(other);
                for (const Declaration& inner : _schema.Types)
                    if (inner.Holder() == parts[i]->Name)
                        parts.push_back(&inner);
            }
            sorted.push_back(type);
        };
        for (const Declaration* type : nested)
            place(type);
        return sorted;
    }

    // How a record with many lists is made, copied and deleted: in its own source, since that code takes seconds to
    // build. `scope` and `end` tell a declaration from a definition.
    static void WriteLife(std::ostream& out, const Declaration& type, const std::string& indent,
        const std::string& scope, const std::string& end)
    {
        const auto isMany = [](const Field& field) { return field.Is.Name == "list" || field.Is.Name == "map"; };
        if (std::count_if(type.Fields.begin(), type.Fields.end(), isMany) <= 12)
            return;
        for (const char* operation : {"@$()", "@$(const $&)", "@$($&&) noexcept", "#& @operator=(const $&)",
                 "#& @operator=($&&) noexcept", "@~$()"})
        {
            const std::string named = Replace(Replace(operation, "#", Qualified(type.Name)), "$", type.LastName());
            out << indent << Replace(named, "@", scope) << end;
        }
        out << "\n";
    }

    void WriteType(std::ostream& out, const Declaration& type, const std::string& indent) const
    {
        if (type.IsEnumeration())
            return WriteEnumeration(out, type, indent);
        out << indent << "struct " << type.LastName();
        if (!type.Base.empty())
            out << " : " << Qualified(type.Base);
        out << "\n" << indent << "{\n";
        const std::string inner = indent + "    ";
        const auto nested = Nested(type.Name, type.File);
        for (const Declaration* child : nested)
            if (!child->IsEnumeration())
                out << inner << "struct " << child->LastName() << ";\n";
        for (const Declaration* child : nested)
        {
            WriteType(out, *child, inner);
            out << "\n";
        }
        if (type.IsValue)
            out << inner << "static constexpr bool IsRecordValue = true;\n";
        WriteLife(out, type, inner, "", ";\n");
        for (const Field& field : type.Fields)
            out << inner << TypeName(field.Is) << " " << field.Name << Initial(field) << ";\n";
        out << indent << "};\n";
    }

    std::vector<const Declaration*> Of(const std::string& file) const
    {
        std::vector<const Declaration*> types;
        for (const Declaration& type : _schema.Types)
            if (type.File == file)
                types.push_back(&type);
        return types;
    }

    void WriteHeader(const std::string& file) const
    {
        const auto types = Of(file);
        std::set<std::string> includes;
        for (const Declaration* type : types)
            for (const std::string& need : Needs(*type))
                if (const std::string& other = _schema.Find(need)->File; other != file)
                    includes.insert(other);

        std::ostringstream out;
        out << "// Made from schema/" << file << ".schema.\n#pragma once\n#include \"base/Record.hpp\"\n";
        const auto commands = CommandsOf(file);
        if (!commands.empty())
            out << "#include \"records/Messages.hpp\"\n";
        for (const std::string& include : includes)
            out << "#include \"records/" << include << ".hpp\"\n";
        out << "\nnamespace Shared\n{\n\n" << Forwards(file);

        // A holder that is no record itself is a namespace.
        std::set<std::string> spaces;
        for (const Declaration* type : types)
            if (const std::string holder = type->Holder(); !holder.empty() && !_schema.Find(holder))
                spaces.insert(holder);
        for (const std::string& space : spaces)
        {
            const std::string name = Replace(space, ".", "::");
            out << "namespace " << name << "\n{\n";
            for (const Declaration* type : Nested(space, file))
                if (!type->IsEnumeration())
                    out << "struct " << type->LastName() << ";\n";
            for (const Declaration* type : Nested(space, file))
            {
                WriteType(out, *type, "");
                out << "\n";
            }
            out << "} // namespace " << name << "\n\n";
        }
        for (const Declaration* type : Nested("", file))
        {
            WriteType(out, *type, "");
            out << "\n";
        }
        for (const Declaration* type : types)
            if (type->IsEnumeration())
                out << "template <>\nstruct MembersOf<" << Qualified(type->Name)
                    << ">\n{\n    static const std::span<const EnumMember> All;\n};\n";
            else
                out << "template <>\nconst RecordInfo RecordOf<" << Qualified(type->Name) << ">::Info;\n";
        for (const Command* command : commands)
            out << "template <>\nstruct ResponseOfRequest<Protocol" << command->Name
                << "Request>\n{\n    using Type = Protocol" << command->Name << "Response;\n};\n";
        out << "\n} // namespace Shared\n";
        Save(file + ".hpp", out.str());
    }

    // ---- its field tables

    std::string FieldRow(const Declaration& type, const Field& field) const
    {
        const std::string json = !field.Json.empty() ? field.Json
            : type.Is == Kind::Table                 ? ToSnakeCase(field.Name)
                                                     : field.Name;
        return "{\"" + field.Name + "\", \"" + json + "\", offsetof(T, " + field.Name
            + "), &TypeOf<decltype(T::" + field.Name + ")>::Info}";
    }

    bool HasDefaults(const Declaration& type) const
    {
        if (type.KeepsDefaults)
            return false;
        const Declaration* base = _schema.Find(type.Base);
        return (base && HasDefaults(*base))
            || std::any_of(
                type.Fields.begin(), type.Fields.end(), [](const Field& field) { return !field.Default.empty(); });
    }

    // What only a design table has.
    std::string Rows(const Declaration& type) const
    {
        if (type.Is != Kind::Table)
            return "";
        const std::string name = type.Name.substr(0, type.Name.size() - std::string("Record").size());
        const auto place = std::find(_schema.Tables.begin(), _schema.Tables.end(), name) - _schema.Tables.begin();
        return ", [](size_t count) -> std::shared_ptr<void> { return std::make_shared<" + Qualified(type.Name)
            + "[]>(count); }, " + std::to_string(place);
    }

    const Field& FieldOf(const Declaration& type, const std::string& name) const
    {
        for (const Field& field : type.Fields)
            if (field.Name == name)
                return field;
        const Declaration* base = _schema.Find(type.Base);
        if (!base)
            throw std::runtime_error(type.Name + " has no field " + name);
        return FieldOf(*base, name);
    }

    void WriteSource(const std::string& file) const
    {
        std::ostringstream out;
        out << "// Made from schema/" << file << ".schema.\n#include \"records/" << file << ".hpp\"\n";
        out << "\nnamespace Shared\n{\n\n";
        for (const Declaration* type : Of(file))
        {
            const std::string id = Identifier(type->Name), name = Qualified(type->Name);
            if (type->IsEnumeration())
            {
                out << "static constexpr EnumMember " << id << "_Members[] = {";
                for (const auto& [member, value] : type->Members)
                    out << "\n    {\"" << member << "\", int64_t(" << name << "::" << member << ")},";
                out << "\n};\nconst std::span<const EnumMember> MembersOf<" << name << ">::All = " << id
                    << "_Members;\n\n";
                continue;
            }
            WriteLife(out, *type, "", name + "::", " = default;\n");
            out << "namespace " << id << "_\n{\nusing T = " << name << ";\n";
            if (!type->Fields.empty())
            {
                out << "static constexpr FieldInfo Fields[] = {\n";
                for (const Field& field : type->Fields)
                    out << "    " << FieldRow(*type, field) << ",\n";
                out << "};\n";
            }
            if (!type->MergeKeys.empty())
            {
                out << "static constexpr FieldInfo Keys[] = {\n";
                for (const std::string& key : type->MergeKeys)
                    out << "    " << FieldRow(*type, FieldOf(*type, key)) << ",\n";
                out << "};\n";
            }
            if (!type->MergeIf.empty())
                out << "static constexpr FieldInfo KeyIf = " << FieldRow(*type, FieldOf(*type, type->MergeIf)) << ";\n";
            out << "static std::shared_ptr<void> New() { return std::make_shared<T>(); }\n} // namespace " << id
                << "_\ntemplate <>\nconst RecordInfo RecordOf<" << name << ">::Info = {\"" << type->Name << "\", "
                << (type->Fields.empty() ? "{}" : id + "_::Fields") << ", "
                << (type->Base.empty() ? "nullptr" : "&RecordOf<" + Qualified(type->Base) + ">::Info") << ", " << id
                << "_::New, " << (type->MergeKeys.empty() ? "{}" : id + "_::Keys") << ", "
                << (type->MergeIf.empty() ? "nullptr" : "&" + id + "_::KeyIf") << ", sizeof(" << name << "), "
                << (HasDefaults(*type) ? "true" : "false") << Rows(*type) << "};\n\n";
        }
        out << "} // namespace Shared\n";
        Save(file + ".cpp", out.str());
    }

    // ---- the registries

    void WriteTables() const
    {
        Save("Tables.hpp",
            "// Made from schema/master/. The design tables, in the order of their registration.\n"
            "#pragma once\n#include \"base/Record.hpp\"\n\nnamespace Shared\n{\n\n"
            "struct TableInfo\n{\n    std::string_view Name, Json; // MstQuest, mst_quest\n"
            "    const RecordInfo* Record;    // MstQuestRecord\n    bool IsSet; // rows may share an id\n};\n\n"
            "extern const std::span<const TableInfo> Tables;\n\n} // namespace Shared\n");
        std::ostringstream out;
        out << "// Made from schema/master/_registry.schema.\n#include \"records/Tables.hpp\"\n\n";
        std::set<std::string> files;
        for (const std::string& table : _schema.Tables)
            files.insert(_schema.Find(table + "Record")->File);
        for (const std::string& file : files)
            out << "#include \"records/" << file << ".hpp\"\n";
        out << "\nnamespace Shared\n{\n\nstatic const TableInfo All[] = {\n";
        for (const std::string& table : _schema.Tables)
        {
            const Declaration& record = *_schema.Find(table + "Record");
            const auto keys = std::count_if(
                record.Fields.begin(), record.Fields.end(), [](const Field& field) { return field.IsKey; });
            out << "    {\"" << table << "\", \"" << ToSnakeCase(table) << "\", &RecordOf<" << record.Name
                << ">::Info, " << (keys > 1 ? "true" : "false") << "},\n";
        }
        out << "};\nconst std::span<const TableInfo> Tables = All;\n\n} // namespace Shared\n";
        Save("Tables.cpp", out.str());
    }

    void WriteMessages() const
    {
        std::ostringstream head, out;
        head << "// Made from schema/protocol/. Every message of the game server by its key.\n#pragma once\n"
                "#include \"base/Record.hpp\"\n\nnamespace Shared\n{\n\n"
                "struct MessageInfo\n{\n    int32_t Key;           // a response's is its request's and one more\n"
                "    std::string_view Path; // of the command below the server's address\n    bool IsEnciphered;\n"
                "    const RecordInfo* Record;\n};\n\n"
                "extern const std::span<const MessageInfo> Messages; // sorted by key\n"
                "const MessageInfo* FindMessage(int32_t key);               // null for an unknown one\n"
                "const MessageInfo* FindMessage(const RecordInfo& record);\n\n"
                "// ResponseOf<ProtocolQuestEntryRequest>: what the server answers with. Each stands beside its "
                "request.\n"
                "template <class Request>\nstruct ResponseOfRequest;\ntemplate <class Request>\n"
                "using ResponseOf = typename ResponseOfRequest<Request>::Type;\n\n} // namespace Shared\n";
        out << "// Made from schema/protocol/.\n#include \"records/Messages.hpp\"\n\n#include <algorithm>\n\n";
        std::set<std::string> files;
        auto commands = _schema.Commands;
        std::sort(commands.begin(), commands.end(), [](const auto& a, const auto& b) { return a.Key < b.Key; });
        for (const Command& command : commands)
            files.insert(_schema.Find("Protocol" + command.Name + "Request")->File);
        for (const std::string& file : files)
            out << "#include \"records/" << file << ".hpp\"\n";
        out << "\nnamespace Shared\n{\n\nstatic const MessageInfo All[] = {\n";
        for (const Command& command : commands)
            for (const bool isRequest : {true, false})
                out << "    {" << command.Key + !isRequest << ", \"" << command.Path << "\", "
                    << ((isRequest ? command.IsRequestEnciphered : command.IsResponseEnciphered) ? "true" : "false")
                    << ", &RecordOf<Protocol" << command.Name << (isRequest ? "Request" : "Response") << ">::Info},\n";
        out << "};\nconst std::span<const MessageInfo> Messages = All;\n\n"
               "const MessageInfo* FindMessage(int32_t key)\n{\n"
               "    const auto found = std::lower_bound(std::begin(All), std::end(All), key,\n"
               "        [](const MessageInfo& message, int32_t wanted) { return message.Key < wanted; });\n"
               "    return found != std::end(All) && found->Key == key ? found : nullptr;\n}\n\n"
               "const MessageInfo* FindMessage(const RecordInfo& record)\n{\n"
               "    const auto found = std::find_if(std::begin(All), std::end(All),\n"
               "        [&record](const MessageInfo& message) { return message.Record == &record; });\n"
               "    return found != std::end(All) ? found : nullptr;\n}\n\n} // namespace Shared\n";
        Save("Messages.hpp", head.str());
        Save("Messages.cpp", out.str());
    }

    // GetChapterId(scene) for a field ChapterId that names rows of another table.
    void WriteLookups() const
    {
        std::ostringstream head, out, declared, body;
        std::set<std::string> files, named;
        head << "// Made from schema/master/. The row, or the rows of the set, that a field of another row names; none "
                "for no row.\n#pragma once\n#include \"data/master/MasterdataAccessor.hpp\"\n\nnamespace Shared\n{\n\n";
        out << "// Made from schema/master/.\n#include \"records/Lookups.hpp\"\n\n";
        for (const Declaration& type : _schema.Types)
            for (const Field& field : type.Fields)
            {
                if (!field.HasCommonLookup && !field.HasClientLookup)
                    continue;
                const Declaration& target = *_schema.Find(field.Reference);
                const bool isSet = target.Lookup == "set";
                files.insert(type.File);
                files.insert(target.File);
                named.insert({Forward(type), Forward(target)});
                const std::string row = "Ref<const " + target.Name + ">";
                const std::string start = (isSet ? "List<" + row + ">" : row) + " Get" + field.Name + "(const "
                    + type.Name + "* row, const MasterdataAccessor& master";
                declared << start << " = MasterdataAccessor::Instance());\n";
                body << start << ")\n{\n    return row ? master.Get<" << target.Name << ">().Get"
                     << (isSet ? "Set" : "") << "(row->" << field.Name
                     << ") : " << (isSet ? "List<" + row + ">()" : row + "()") << ";\n}\n";
            }
        for (const std::string& file : files)
            out << "#include \"records/" << file << ".hpp\"\n";
        for (const std::string& line : named)
            head << line;
        head << "\n" << declared.str() << "\n} // namespace Shared\n";
        out << "\nnamespace Shared\n{\n\n" << body.str() << "\n} // namespace Shared\n";
        Save("Lookups.hpp", head.str());
        Save("Lookups.cpp", out.str());
    }

    const Schema& _schema;
    std::filesystem::path _folder;
};

} // namespace

void WriteRecords(const Schema& schema, const std::filesystem::path& folder) { Writer(schema, folder).Write(); }
