#include "engine/sound/CueSheet.hpp"

#include "base/Json.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/sound/VorbisFile.hpp"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

namespace Engine
{

using Shared::Json;

namespace
{

const Json& Member(const Json& object, std::string_view key)
{
    const Json* member = object.Expect(Json::Kind::Object).Find(key);
    if (!member)
        object.Fail("no " + std::string(key));
    return *member;
}

uint32_t WholeNumber(const Json& json)
{
    const double number = json.Number();
    if (!(number >= 0 && number <= INT32_MAX))
        json.Fail("out of range");
    return static_cast<uint32_t>(number);
}

void ReadLoop(const Json& loop, SoundWave& wave)
{
    if (loop.Expect(Json::Kind::List).Items().size() != 2)
        loop.Fail("a loop has a start and an end");
    wave.LoopStart = WholeNumber(loop.Items()[0]);
    wave.LoopEnd = WholeNumber(loop.Items()[1]);
    if (!wave.IsLooping())
        loop.Fail("the loop is not within the sound");
}

CueSheet::Cue ReadCue(const Json& json, const std::filesystem::path& folder)
{
    const Json& file = Member(json, "file");
    if (!Shared::IsInnerPath(file.Text()))
        file.Fail("leads out of the folder");
    auto wave = VorbisFile::Read((folder / file.Text()).string());
    if (!wave)
        file.Fail("can't be played");
    if (const Json* loop = json.Find("loop"))
        ReadLoop(*loop, *wave);
    return {static_cast<int32_t>(WholeNumber(Member(json, "id"))), Member(json, "name").Text(),
        std::make_shared<SoundWave>(std::move(*wave))};
}

} // namespace

std::shared_ptr<const CueSheet> CueSheet::Load(const std::string& path)
{
    try
    {
        const auto text = Shared::ReadWholeFile(path);
        if (!text)
            throw std::runtime_error(path + " is missing");
        const auto sheet = std::make_shared<CueSheet>();
        const Json json = Json::Parse(*text, path);
        for (const Json& cue : Member(json, "cues").Expect(Json::Kind::List).Items())
            sheet->_cues.push_back(ReadCue(cue, std::filesystem::path(path).parent_path()));
        return sheet;
    }
    catch (const std::runtime_error& error)
    {
        Shared::Log::Warning("sound", "no cue sheet: ", error.what());
        return nullptr;
    }
}

const CueSheet::Cue* CueSheet::Find(std::string_view name) const
{
    const auto cue = std::find_if(_cues.begin(), _cues.end(), [name](const Cue& each) { return each.Name == name; });
    return cue == _cues.end() ? nullptr : &*cue;
}

const CueSheet::Cue* CueSheet::Find(int32_t id) const
{
    const auto cue = std::find_if(_cues.begin(), _cues.end(), [id](const Cue& each) { return each.Id == id; });
    return cue == _cues.end() ? nullptr : &*cue;
}

} // namespace Engine
