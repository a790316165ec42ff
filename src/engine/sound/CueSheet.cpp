#include "engine/sound/CueSheet.hpp"

#include "base/Json.hpp"
#include "base/Log.hpp"
#include "base/SafeFile.hpp"
#include "engine/sound/VorbisReader.hpp"

#include <stdexcept>

namespace Engine
{

using Shared::Json;

namespace
{

constexpr size_t LongestInMemory = 8 * SoundWave::Rate;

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

void ReadLoop(const Json& loop, CueSheet::Cue& cue)
{
    if (loop.Expect(Json::Kind::List).Items().size() != 2)
        loop.Fail("a loop has a start and an end");
    cue.LoopStart = WholeNumber(loop.Items()[0]);
    cue.LoopEnd = WholeNumber(loop.Items()[1]);
    if (cue.LoopStart >= cue.LoopEnd || cue.LoopEnd > cue.Frames)
        loop.Fail("the loop is not within the sound");
}

std::shared_ptr<const SoundWave> Decode(VorbisReader& reader)
{
    const auto wave = std::make_shared<SoundWave>();
    wave->Samples.resize(reader.Frames() * 2);
    return reader.Read(wave->Samples) == reader.Frames() ? wave : nullptr;
}

CueSheet::Cue ReadCue(const Json& json, const std::string& bankPath)
{
    CueSheet::Cue cue;
    cue.Id = static_cast<int32_t>(WholeNumber(Member(json, "id")));
    cue.Name = Member(json, "name").Text();
    cue.Sound = WholeNumber(Member(json, "sound"));
    const auto reader = VorbisReader::Open(bankPath, cue.Sound);
    if (!reader)
        json.Fail("its sound can't be played");
    cue.Frames = reader->Frames();
    if (const Json* loop = json.Find("loop"))
        ReadLoop(*loop, cue);
    if (cue.Frames <= LongestInMemory && !(cue.Wave = Decode(*reader)))
        json.Fail("its sound is damaged");
    return cue;
}

} // namespace

std::shared_ptr<const CueSheet> CueSheet::Load(const std::string& path, const std::string& bankPath)
{
    try
    {
        const auto text = Shared::ReadWholeFile(path);
        if (!text)
            throw std::runtime_error(path + " is missing");
        const auto sheet = std::make_shared<CueSheet>();
        sheet->_bankPath = bankPath;
        const Json json = Json::Parse(*text, path);
        for (const Json& cue : Member(json, "cues").Expect(Json::Kind::List).Items())
            sheet->_cues.push_back(ReadCue(cue, bankPath));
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

std::unique_ptr<SoundReader> CueSheet::Open(const Cue& cue) const
{
    std::unique_ptr<SoundReader> reader;
    if (cue.Wave)
        reader = std::make_unique<WaveReader>(cue.Wave);
    else
        reader = VorbisReader::Open(_bankPath, cue.Sound);
    if (reader)
    {
        reader->LoopStart = cue.LoopStart;
        reader->LoopEnd = cue.LoopEnd;
    }
    return reader;
}

} // namespace Engine
