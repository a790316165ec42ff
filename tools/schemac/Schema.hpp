// The schema files as they stand: see schema/README.md for the language.
#pragma once
#include <compare>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

struct Place
{
    std::string File; // "user/chara.schema"
    int Line = 0;

    auto operator<=>(const Place&) const = default;
};

struct SchemaFault
{
    Place At;
    std::string Text;

    auto operator<=>(const SchemaFault&) const = default;
};

struct Type
{
    std::string Name;
    std::vector<Type> Arguments; // of a list or a map
    bool IsOptional = false;
};

struct Field
{
    Place At;
    std::string Name;
    Type Is;
    std::string Json; // where it breaks the rule of its kind
    std::string Default; // as written
    std::string Reference; // the record type whose id it is
    bool IsKey = false, HasCommonLookup = false, HasClientLookup = false;
    std::vector<std::string> Marks; // key, unique, nonempty, nonzero, flag
    // What the number stands for depends on another field, an enumeration: by its members a record type or another
    // enumeration, from this field's own list or from a shared one.
    std::string Selector, SharedTargets;
    std::map<std::string, std::string> Targets;

    bool HasMark(std::string_view mark) const;
};

struct Declaration
{
    enum class Kind
    {
        Enumeration,
        Flags,
        Record,
        Table
    };

    Kind Is = Kind::Record;
    Place At;
    std::string Name, File; // "user/chara"
    std::string Base; // a record's; an enumeration's number type
    std::vector<std::pair<std::string, std::string>> Members;
    std::vector<Field> Fields;
    std::vector<std::string> MergeKeys; // and sort keys
    std::string MergeIf; // the last merge key counts while this field is true
    std::string Lookup;
    bool IsValue = false, IsMerged = false;
    bool KeepsDefaults = false; // reading leaves missing fields as the constructor has them

    const Field* Find(const std::string& field) const;
    bool IsEnumeration() const { return Is == Kind::Enumeration || Is == Kind::Flags; }
    std::string Holder() const; // of a nested type, else empty
    std::string LastName() const;
};

struct Command
{
    Place At;
    std::string Name, Path;
    int Key = 0;
    bool IsRequestEnciphered = false, IsResponseEnciphered = false;
};

std::string ToSnakeCase(const std::string& name); // StrParam1 -> str_param1

// A shared list of what a number stands for, by the members of an enumeration.
struct TargetList
{
    Place At;
    std::string Selector; // the enumeration
    std::map<std::string, std::string> Targets;
};

struct Schema
{
    explicit Schema(const std::filesystem::path& root);

    const Declaration* Find(const std::string& name) const;
    const std::map<std::string, std::string>& GetTargets(const Field& field) const; // its own, or the shared ones
    int GetNextFreeKey() const; // for a new command

    std::vector<std::string> Files; // "user/chara", in order
    std::vector<Declaration> Types; // in the order of the files
    std::vector<Command> Commands;
    std::vector<std::string> Tables; // in registration order
    std::map<std::string, TargetList> SharedTargets;
    std::vector<SchemaFault> Faults; // in order; what has none is sound

private:
    void Read(const std::filesystem::path& root);
    void Check();
    std::map<std::string, size_t> _byName;
};
