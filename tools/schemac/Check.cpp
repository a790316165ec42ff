/*
 * Tests a schema that has been read in full and adds a fault, with its place, for whatever breaks
 * the rules, so one run can report many. Schema::Check is the way in: it goes through the types,
 * testing the fields of each and then its rules as a table or record, and at last through the
 * shared target lists, once it is known which of them the fields use. Names are resolved by
 * functions that return null for a name of the wrong kind as well as for an unknown one; checks
 * that need the result stop there.
 */
#include "Names.hpp"
#include "Schema.hpp"

#include <set>

namespace
{

using Kind = Declaration::Kind;

// What names refer to, once everything is read.
class Checker
{
public:
    explicit Checker(Schema& schema) : _schema(schema) {}

    void Check()
    {
        std::set<std::string> used;
        for (const Declaration& type : _schema.Types)
        {
            for (const Field& field : type.Fields)
            {
                CheckField(type, field);
                used.insert(field.SharedTargets);
            }
            if (type.Is == Kind::Table)
                CheckTable(type);
            else if (type.Is == Kind::Record)
                CheckRecord(type);
        }
        for (const auto& [name, list] : _schema.SharedTargets)
        {
            CheckTargets(list.At, list.Selector, list.Targets);
            Expect(used.contains(name), list.At, "no field uses " + name);
        }
    }

private:
    // Hands the condition back, so that a caller can stop where later checks build on it. The text
    // is put together before the test, so it must not reach through a pointer that is being
    // tested.
    bool Expect(bool isSo, const Place& at, std::string otherwise)
    {
        if (!isSo)
            _schema.Faults.push_back({at, std::move(otherwise)});
        return isSo;
    }

    const Declaration* FindOfKind(const std::string& name, Kind kind, Kind orKind) const
    {
        const Declaration* type = _schema.Find(name);
        return type && (type->Is == kind || type->Is == orKind) ? type : nullptr;
    }
    const Declaration* FindEnumeration(const std::string& name) const
    {
        return FindOfKind(name, Kind::Enumeration, Kind::Flags);
    }
    // Naming the same kind twice narrows the search to it.
    const Declaration* FindTable(const std::string& name) const { return FindOfKind(name, Kind::Table, Kind::Table); }

    // Serves a field's own targets as well as a shared list. Without the enumeration no member can
    // be judged, so one fault is reported in place of many.
    void CheckTargets(const Place& at, const std::string& selector, const std::map<std::string, std::string>& targets)
    {
        const Declaration* enumeration = FindEnumeration(selector);
        if (!Expect(enumeration, at, selector + " is no enumeration") || !Expect(!targets.empty(), at, "no target"))
            return;
        for (const auto& [member, target] : targets)
        {
            Expect(HasMember(*enumeration, member), at, member + " is no member of " + selector);
            Expect(FindTable(target) || FindEnumeration(target), at, target + " is neither a table nor an enumeration");
        }
    }

    static bool HasMember(const Declaration& enumeration, const std::string& name)
    {
        return std::any_of(enumeration.Members.begin(), enumeration.Members.end(),
            [&](const auto& member) { return member.first == name; });
    }

    bool IsDeclared(const Type& type) const
    {
        return (type.Arguments.empty() ? IsPlain(type.Name) || _schema.Find(type.Name) != nullptr
                                       : std::all_of(type.Arguments.begin(), type.Arguments.end(),
                                             [this](const Type& argument) { return IsDeclared(argument); }));
    }

    void CheckField(const Declaration& type, const Field& field)
    {
        const Declaration* enumeration = FindEnumeration(field.Is.Name);
        const bool isTable = type.Is == Kind::Table;
        const auto expect = [&](bool isSo, std::string otherwise)
        { return Expect(isSo, field.At, std::move(otherwise)); };
        // The rules below go by the type's name, so an undeclared type ends the checks of this
        // field. After that, each broken rule adds its own fault.
        if (!expect(IsDeclared(field.Is), field.Name + " is of a type that is not declared"))
            return;
        expect(isTable || field.Marks.empty(), "only a table has marks");
        expect(!field.HasMark("nonempty") || field.Is.Name == "text", "only a text is nonempty");
        expect(!field.HasMark("nonzero") || enumeration || IsNumber(field.Is.Name),
            "only a number or an enumeration is nonzero");
        expect(!field.HasMark("flag") || IsWhole(field.Is.Name), "only a whole number is a flag");
        if (!field.Reference.empty())
        {
            const Declaration* target = FindTable(field.Reference);
            // In a type with arguments the last one holds the reference, so a list of int64 passes
            // as an int64 does.
            const Type& named = field.Is.Arguments.empty() ? field.Is : field.Is.Arguments.back();
            expect(target, field.Reference + " is no table");
            expect(named.Name == "int64", "a reference is an int64");
            expect((!field.HasCommonLookup && !field.HasClientLookup) || (isTable && target && !target->Lookup.empty()),
                "no reference lookup without a lookup of " + field.Reference);
        }
        if (!field.Selector.empty())
            CheckSelector(type, field);
        // Json is for a name that departs from the rule: snake case in a table, the field's own
        // name elsewhere. Spelling out what the rule gives anyway is a fault.
        const std::string rule = isTable ? ToSnakeCase(field.Name) : field.Name;
        expect(field.Json != rule, "\"" + field.Json + "\" is the rule");
        if (!field.Default.empty())
        {
            expect(!isTable, "a table sets no values");
            expect(IsValue(field, enumeration), field.Default + " is no value of " + field.Is.Name);
        }
    }

    // A shared list is only matched by name and selector here; its members are checked once in
    // Check, not again for each field that uses it.
    void CheckSelector(const Declaration& type, const Field& field)
    {
        const Field* selector = type.Find(field.Selector);
        if (!Expect(selector && FindEnumeration(selector->Is.Name), field.At,
                field.Selector + " is no enumeration field of " + type.Name))
            return;
        if (field.SharedTargets.empty())
            return CheckTargets(field.At, selector->Is.Name, field.Targets);
        const auto list = _schema.SharedTargets.find(field.SharedTargets);
        if (Expect(list != _schema.SharedTargets.end(), field.At, field.SharedTargets + " is no target list"))
            Expect(list->second.Selector == selector->Is.Name, field.At,
                field.SharedTargets + " is not for " + selector->Is.Name);
    }

    // The default must not be empty, as its first and last characters are read; CheckField sees to
    // that. Enumerations are asked first and whole numbers before other numbers, so that each is
    // held to its own test. For a list "{1,-2}" passes and "{1.5}" does not, while other declared
    // types take only "{}".
    static bool IsValue(const Field& field, const Declaration* enumeration)
    {
        const std::string &value = field.Default, &type = field.Is.Name;
        const bool isBraced = value.front() == '{' && value.back() == '}';
        return enumeration   ? HasMember(*enumeration, value)
            : IsWhole(type)  ? IsWholeNumber(value, type)
            : IsNumber(type) ? IsNumberOf<double>(value)
            : type == "bool" ? value == "true" || value == "false"
            : type == "text" ? value[0] == '"'
            : type == "list" ? isBraced && value.find_first_not_of("{}-,0123456789") == value.npos
                             : value == "{}" && !IsPlain(type);
    }

    void CheckTable(const Declaration& type)
    {
        const auto expect = [&](bool isSo, std::string otherwise)
        { return Expect(isSo, type.At, std::move(otherwise)); };
        const auto keys =
            std::count_if(type.Fields.begin(), type.Fields.end(), [](const Field& field) { return field.IsKey; });
        expect(type.Name.starts_with("Mst") && type.Name.ends_with("Record"), "a table is named Mst...Record");
        const Field* first = type.Fields.empty() ? nullptr : &type.Fields[0];
        expect(first && first->Name == "Id" && first->IsKey && first->Is.Name == "int64" && !first->Is.IsOptional,
            "a table begins with Id int64 key");
        const Field* name = type.Find("Name");
        expect(name && name->Is.Name == "text" && !name->Is.IsOptional, "a table has Name text");
        // One key field allows the lookup "id", any other count "set": two key fields with "id"
        // are a fault.
        expect(type.Lookup.empty() || type.Lookup == (keys == 1 ? "id" : "set"),
            "no " + type.Lookup + " lookup with " + std::to_string(keys) + " key fields");
    }

    void CheckRecord(const Declaration& type)
    {
        // held gathers the field names of the record and its bases, so a name that comes up twice
        // is a fault at any level. seen ends the walk when bases form a ring: with A on B and B on
        // A, the third step meets A again and returns.
        std::set<std::string> held, seen;
        for (const Declaration* level = &type; level;)
        {
            if (!Expect(seen.insert(level->Name).second, type.At, type.Name + " is its own base"))
                return;
            for (const Field& field : level->Fields)
                Expect(held.insert(field.Name).second, type.At,
                    field.Name + " stands in the base " + level->Name + ", too");
            const Declaration* base = FindOfKind(level->Base, Kind::Record, Kind::Record);
            Expect(base || level->Base.empty(), level->At, "the base " + level->Base + " is not declared");
            level = base;
        }
        // Asked after the walk, as a key may stand in a base.
        for (const std::string& key : type.MergeKeys)
            Expect(held.contains(key), type.At, key + " is no field");
        Expect(type.MergeIf.empty() || held.contains(type.MergeIf), type.At, type.MergeIf + " is no field");
    }

    // Checking changes only its Faults, so pointers to its declarations stay valid throughout.
    Schema& _schema;
};

} // namespace

void Schema::Check() { Checker(*this).Check(); }
