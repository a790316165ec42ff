#include "sounds/Score.hpp"

#include "base/Random.hpp"
#include "sounds/Instruments.hpp"
#include "sounds/Room.hpp"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <functional>
#include <sstream>

namespace Sounds
{

namespace
{

using Engine::SoundWave;
using Shared::Json;
using Shared::Random;

constexpr double RingSeconds = 4; // after the last beat

double NumberOr(const Json& object, std::string_view key, double otherwise)
{
    const Json* member = object.Find(key);
    return member ? member->Number() : otherwise;
}

uint32_t SeedOf(const std::string& text)
{
    uint32_t seed = 2166136261;
    for (const char letter : text)
        seed = (seed ^ static_cast<uint8_t>(letter)) * 16777619;
    return seed;
}

double FrequencyOf(const std::string& name, const Json& place)
{
    constexpr std::string_view letters = "C D EF G A B"; // by half tones
    const size_t tone = name.empty() ? letters.npos : letters.find(name[0]);
    const bool isSharp = name.size() == 3 && name[1] == '#';
    if (tone == letters.npos || name[0] == ' ' || name.size() != (isSharp ? 3U : 2U) || !std::isdigit(name.back()))
        place.Fail("no note " + name);
    const double key = 12.0 * (name.back() - '0') + static_cast<double>(tone) + isSharp;
    return 440 * std::exp2((key - 57) / 12);
}

class Player
{
public:
    Player(SoundWave& wave, const Json& score, const Json& part, uint32_t seed)
        : _wave(wave),
          _score(score),
          _part(part),
          _random(seed),
          _pan(static_cast<float>(NumberOr(part, "pan", 0))),
          _step(NumberOr(part, "step", 1)),
          _secondsPerBeat(60 / NumberOr(score, "tempo", 60))
    {
        const Json* name = part.Find("play");
        if (!name || !(_instrument = FindInstrument(name->Text())))
            part.Fail("no such instrument");
        if (const Json* volume = part.Find("volume"); volume && volume->Is() == Json::Kind::List)
            for (const Json& stage : volume->Items())
                _volumes.push_back(stage.Number());
        else
            _volumes = {NumberOr(part, "volume", 1)};
        if (_volumes.empty())
            part.Fail("no volume");
    }

    void Play(const std::string& notes)
    {
        std::istringstream words(notes);
        for (std::string word; words >> word;)
            if (std::islower(static_cast<uint8_t>(word[0])))
                PlayPhrase(word);
            else if (word != "|")
                PlayNotes(word);
        if (const double beats = NumberOr(_score, "beats", _beat); _beat > beats)
            _part.Fail("longer than the sound");
    }

private:
    void PlayPhrase(const std::string& name)
    {
        const Json* phrases = _score.Find("phrases");
        const Json* phrase = phrases ? phrases->Find(name) : nullptr;
        if (!phrase || ++_depth > 8)
            _part.Fail("no phrase " + name);
        Play(phrase->Text());
        --_depth;
    }

    void PlayNotes(const std::string& word) // "D4+A4:3"
    {
        const size_t colon = word.find(':');
        int steps = 1;
        if (colon != word.npos)
            std::from_chars(&word[colon + 1], word.data() + word.size(), steps = 0);
        if (steps < 1)
            _part.Fail("no length in " + word);
        std::istringstream names(word.substr(0, colon));
        const float accent = std::fmod(_beat, 1) == 0 ? 1 : 0.85f;
        for (std::string name; std::getline(names, name, '+');)
            if (name != ".")
                _instrument(_wave,
                    {.Start = std::max(0.0, _beat * _secondsPerBeat + _random.Between(-0.006f, 0.006f)),
                        .Length = steps * _step * _secondsPerBeat,
                        .Frequency = FrequencyOf(name, _part),
                        .Volume = VolumeNow() * accent * _random.Between(0.88f, 1),
                        .Pan = _pan,
                        .Seed = static_cast<uint32_t>(_random.Next() * 1e9f)});
        _beat += steps * _step;
    }

    float VolumeNow() const // on the way from one stage to the next
    {
        const double beats = NumberOr(_score, "beats", NumberOr(_score, "seconds", 1) / _secondsPerBeat);
        const double place = std::min(_beat / beats, 1.0) * static_cast<double>(_volumes.size() - 1);
        const auto stage = static_cast<size_t>(place);
        const double next = _volumes[std::min(stage + 1, _volumes.size() - 1)];
        return static_cast<float>(std::lerp(_volumes[stage], next, place - static_cast<double>(stage)));
    }

    SoundWave& _wave;
    const Json& _score;
    const Json& _part;
    Random _random;
    Instrument _instrument = nullptr;
    std::vector<double> _volumes;
    const float _pan;
    const double _step, _secondsPerBeat;
    double _beat = 0;
    int _depth = 0;
};

void FadeEnd(SoundWave& wave)
{
    const size_t frames = std::min<size_t>(wave.Frames() / 4, SoundWave::Rate / 4);
    for (size_t i = 0; i < frames * 2; ++i)
        wave.Samples[wave.Samples.size() - 1 - i] *= static_cast<float>(i / 2) / static_cast<float>(frames);
}

} // namespace

SoundWave PlayScore(const Json& score)
{
    const double beats = NumberOr(score, "beats", 0);
    const double seconds = beats > 0 ? beats * 60 / NumberOr(score, "tempo", 60) : NumberOr(score, "seconds", 1);
    const bool isLooping = score.Find("loops") && score.Find("loops")->Flag();
    const auto frames = static_cast<size_t>(seconds * static_cast<double>(SoundWave::Rate));
    const size_t ring = isLooping ? static_cast<size_t>(RingSeconds * static_cast<double>(SoundWave::Rate)) : 0;

    SoundWave wave{std::vector<float>((frames + ring) * 2)};
    const uint32_t seed = SeedOf(score.Find("name")->Text());
    if (const Json* parts = score.Find("parts"))
        for (size_t i = 0; i < parts->Items().size(); ++i)
        {
            const Json& part = parts->Items()[i];
            const Json* notes = part.Find("notes");
            Player(wave, score, part, seed + static_cast<uint32_t>(i)).Play(notes ? notes->Text() : "");
        }
    AddRoom(wave, static_cast<float>(NumberOr(score, "room", 0)));

    for (size_t i = frames * 2; i < wave.Samples.size(); ++i)
        wave.Samples[i % (frames * 2)] += wave.Samples[i];
    wave.Samples.resize(frames * 2);
    if (const double sea = NumberOr(score, "sea", 0); sea > 0)
        AddSea(wave, static_cast<float>(sea), seed);
    if (!isLooping)
        FadeEnd(wave);
    return wave;
}

} // namespace Sounds
