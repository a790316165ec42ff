/*
 * Reads and writes event files as JSON with a byte order mark in front. Load hands back usable
 * data in either case, and its result tells whether that came from the file.
 */
#include "art/models/AnimEventSaveDataExtensions.hpp"

#include "base/Codec.hpp"
#include "base/SafeFile.hpp"

namespace App::AnimEventSaveDataExtensions
{

namespace
{

constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF"; // the tools write it, and may leave it out

} // namespace

bool Load(const std::string& path, Ref<AnimEvent::SaveData>& data)
{
    const std::string text = ReadWholeFile(path).value_or("");
    std::string_view json = text;
    if (json.starts_with(ByteOrderMark))
        json.remove_prefix(ByteOrderMark.size());
    // Cleared first, so that data from before can't pass for what was read.
    data = nullptr;
    if (FromJson(json, data) && data && !data->Datas.IsAbsent())
        return true;
    data = MakeRef<AnimEvent::SaveData>();
    data->Datas = std::vector<Ref<AnimEvent::EventData>>();
    return false;
}

bool Save(const AnimEvent::SaveData& data, const std::string& path)
{
    return WriteFileSafely(path, std::string(ByteOrderMark) + ToJson(MakeRef<AnimEvent::SaveData>(data)));
}

} // namespace App::AnimEventSaveDataExtensions
