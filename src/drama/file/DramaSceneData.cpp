/*
 * Turns the file form of a story, where each command carries its payload as JSON text, into
 * commands with typed payloads, and back. FromText parses the document and hands it to FromFile,
 * which reads it record by record; ToFile goes the other way. Both directions find the payload's
 * place by the command's kind through GetPayloadField, so kind and payload must agree.
 */
#include "drama/file/DramaSceneData.hpp"

#include "base/Codec.hpp"
#include "base/Log.hpp"

namespace App
{

namespace
{

// Whether a list holds nothing where a record should be; no handler expects that.
bool HasHole(const TypeInfo& type, const void* value)
{
    // The callbacks capture nothing, so the type and the result travel through the raw pointer.
    struct Search
    {
        const TypeInfo& Type;
        bool HasHole = false;
    } search{type};
    // Only lists of records can have holes. A list of plain values matches neither branch and
    // passes.
    if (type.Kind == TypeKind::List && type.Element->Kind == TypeKind::Ref)
        type.ForEach(value, &search,
            [](void* raw, const void*, const void* element)
            {
                auto& [type, hasHole] = *static_cast<Search*>(raw);
                // An absent element is a hole itself; one that is there is searched in turn for
                // lists deeper down.
                hasHole =
                    hasHole || type.Element->Count(element) == TypeInfo::Absent || HasHole(*type.Element, element);
            });
    else if (type.Kind == TypeKind::Ref && type.Count(value) != TypeInfo::Absent)
        type.ForEach(value, &search,
            [](void* raw, const void*, const void* record)
            {
                auto& [type, hasHole] = *static_cast<Search*>(raw);
                // A single field without a record is no hole, as an absent Ref matches neither
                // branch. Only lists have to be full.
                for (const FieldInfo& field : type.Record->Fields)
                    hasHole = hasHole || HasHole(*field.Type, field.In(record));
            });
    return search.HasHole;
}

Ref<DramaCommandData> ReadCommand(const DramaSceneFile::CommandRecord& record)
{
    const auto command = MakeRef<DramaCommandData>();
    // A record without header gets a default one, so a command that was read has a header to look
    // at.
    command->Header = record.Header ? record.Header : MakeRef<DramaCommandHeader>();
    command->Command = record.Command;
    const FieldInfo* field = GetPayloadField(record.Command);
    // None is dropped, but a kind without a payload field is kept, with its header and no payload.
    if (!field)
        return record.Command == DramaCommandType::None ? nullptr : command;
    void* payload = field->In(command.get());
    // Text that parses can still leave the payload absent, so that is checked before the search
    // for holes.
    if (ValueFromJson(*field->Type, payload, record.Data) && field->Type->Count(payload) != TypeInfo::Absent
        && !HasHole(*field->Type, payload))
        return command;
    Log::Warning("drama", "a command of kind ", NameOf(record.Command), " can't be read and is left out");
    return nullptr;
}

Ref<DramaSceneFile::CommandRecord> WriteCommand(const DramaCommandData& command)
{
    const auto record = MakeRef<DramaSceneFile::CommandRecord>();
    record->Header = command.Header;
    record->Command = command.Command;
    // Without a payload field, only the header and the kind are written.
    if (const FieldInfo* field = GetPayloadField(command.Command))
        record->Data = Text(ValueToJson(*field->Type, field->In(&command)));
    return record;
}

} // namespace

Ref<DramaSceneData> DramaSceneData::Create()
{
    const auto scene = MakeRef<DramaSceneData>();
    scene->Header = MakeRef<DramaSceneHeader>(DramaSceneHeader{.Title = Text("No Title")});
    scene->Header->Version = MakeRef<DramaSceneVersion>(DramaSceneVersion{.Minor = 2, .Revision = 5});
    scene->Setting = MakeRef<DramaSceneSetting>();
    scene->CommandDatas = List<Ref<DramaCommandData>>::Empty();
    return scene;
}

Ref<DramaSceneData> DramaSceneData::FromFile(const DramaSceneFile* file)
{
    // An absent list of commands is refused, while an empty one gives a story without commands.
    if (!file || !file->Header || file->CommandRecords.IsAbsent())
        return nullptr;
    // Starting from an empty scene provides the setting when the file has none.
    const auto scene = Create();
    scene->Header = file->Header;
    if (file->Setting)
        scene->Setting = file->Setting;
    for (const auto& record : file->CommandRecords)
        if (const auto command = record ? ReadCommand(*record) : nullptr)
            scene->CommandDatas.push_back(command);
    return scene;
}

Ref<DramaSceneData> DramaSceneData::FromText(std::string_view json)
{
    Ref<DramaSceneFile> file;
    return !json.empty() && FromJson(json, file) ? FromFile(file) : nullptr;
}

Ref<DramaSceneFile> DramaSceneData::ToFile() const
{
    const auto file = MakeRef<DramaSceneFile>();
    // FromFile refuses a file without header, so a missing one is replaced by that of an empty
    // scene.
    file->Header = Header ? Header : Create()->Header;
    file->Setting = Setting;
    // Must be empty and not absent, or FromFile would refuse a story without commands.
    file->CommandRecords = List<Ref<DramaSceneFile::CommandRecord>>::Empty();
    // Commands of kind None are skipped here, just as ReadCommand drops them.
    for (const auto& command : CommandDatas)
        if (command->Command != DramaCommandType::None)
            file->CommandRecords.push_back(WriteCommand(*command));
    return file;
}

void DramaSceneData::Clean()
{
    // The qualified name is needed, since the member function hides the free one of the same name.
    for (const auto& command : CommandDatas)
        App::Clean(*command);
}

std::set<int64_t> DramaSceneData::GetMovieIds() const
{
    std::set<int64_t> ids;
    // A movie shown twice counts once, and ids of 0 or below stand for no movie.
    for (const auto& command : CommandDatas)
        if (const auto movie = GetTarget<DramaCommandMovie>(command); movie && movie->MovieId > 0)
            ids.insert(movie->MovieId);
    return ids;
}

} // namespace App
