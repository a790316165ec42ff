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

CueSheet::Cue ReadCue(const Json& json, const std::vector<size_t>& lengths)
{
    CueSheet::Cue cue;
    cue.Id = static_cast<int32_t>(WholeNumber(Member(json, "id")));
    cue.Name = Member(json, "name").Text();
    cue.Sound = WholeNumber(Member(json, "sound"));
    if (cue.Sound >= lengths.size() || lengths[cue.Sound] == 0)
        json.Fail("its sound can't be played");
    cue.Frames = lengths[cue.Sound];
    if (const Json* loop = json.Find("loop"))
        ReadLoop(*loop, cue);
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
        const std::vector<size_t> lengths = VorbisReader::Lengths(bankPath);
        for (const Json& cue : Member(json, "cues").Expect(Json::Kind::List).Items())
            sheet->_cues.push_back(ReadCue(cue, lengths));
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
    auto reader = OpenSound(cue);
    if (reader)
    {
        reader->LoopStart = cue.LoopStart;
        reader->LoopEnd = cue.LoopEnd;
    }
    return reader;
}

std::unique_ptr<SoundReader> CueSheet::OpenSound(const Cue& cue) const
{
    if (const auto wave = _waves.find(cue.Sound); wave != _waves.end())
        return std::make_unique<WaveReader>(wave->second);
    auto reader = VorbisReader::Open(_bankPath, cue.Sound);
    if (!reader || cue.Frames > LongestInMemory)
        return reader;
    const auto wave = std::make_shared<SoundWave>(SoundWave{std::vector<float>(cue.Frames * 2)});
    reader->Read(wave->Samples);
    _waves[cue.Sound] = wave;
    return std::make_unique<WaveReader>(wave);
}

} // namespace Engine
