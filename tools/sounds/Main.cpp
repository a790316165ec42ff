// hovra-sounds LIST OUTPUT-FOLDER
// Plays the sounds of the list (see Score.hpp) and writes the cue sheets that it names, as far as they have changed:
//   "Audio/Se/SystemSe": [{"id": 3, "name": "Se_Tap", "also": [other names], "peak": -15, …}, …]
// A sound is made as loud as it says: "loudness" in LUFS for what goes on, "peak" in dBFS for what is short.
#include "base/SafeFile.hpp"
#include "sounds/Loudness.hpp"
#include "sounds/Score.hpp"
#include "sounds/VorbisWriter.hpp"
#include "Stamps.hpp"

#include <cmath>
#include <filesystem>
#include <future>
#include <iostream>
#include <sstream>

namespace
{

using Engine::SoundWave;
using Shared::Json;

constexpr float Quality = 0.2f; // of Vorbis, about 96 kbit/s
constexpr float HighestPeak = -2;
constexpr size_t SeamFrames = 4096; // longer than any block of Vorbis

void SetLevel(SoundWave& wave, const Json& score)
{
    const float peak = Sounds::PeakOf(wave);
    if (const Json* wish = score.Find("loudness"))
    {
        const float gain = static_cast<float>(wish->Number()) - Sounds::LoudnessOf(wave);
        if (peak + gain > HighestPeak)
            wish->Fail("its peaks are too high for this loudness");
        Sounds::Amplify(wave, gain);
    }
    else if (const Json* highest = score.Find("peak"))
        Sounds::Amplify(wave, static_cast<float>(highest->Number()) - peak);
}

bool IsLooping(const Json& score)
{
    const Json* loops = score.Find("loops");
    return loops && loops->Flag();
}

// Both ends of a file come out a little wrong, which would click. So a loop's beginning follows once more behind its
// end: it is joined within that, where the same is heard on both sides, and the player blends them.
void ExtendLoop(SoundWave& wave)
{
    const std::vector<float> start(wave.Samples.begin(), wave.Samples.begin() + SeamFrames * 2 * 2);
    wave.Samples.insert(wave.Samples.end(), start.begin(), start.end());
}

// As the cue sheet names it. The same sound may have several names.
std::string Describe(const Json& score, const std::string& name, int id, int sound, size_t frames)
{
    const Json* own = score.Find("id");
    std::string text = "  {\"id\": " + std::to_string(own ? std::lround(own->Number()) : id) + ", \"name\": \"" + name
        + "\", \"sound\": " + std::to_string(sound);
    if (IsLooping(score))
        text += ", \"loop\": [" + std::to_string(SeamFrames) + ", " + std::to_string(frames + SeamFrames) + "]";
    return text + "}";
}

// "Voice{1,2}_{Damage,Dead}" stands for four names.
void AddNames(std::vector<std::string>& names, const std::string& text)
{
    const size_t open = text.find('{'), close = text.find('}', open);
    if (open == text.npos || close == text.npos)
    {
        names.push_back(text);
        return;
    }
    std::istringstream choices(text.substr(open + 1, close - open - 1));
    for (std::string choice; std::getline(choices, choice, ',');)
        AddNames(names, text.substr(0, open) + choice + text.substr(close + 1));
}

void WriteSheet(const Json& scores, const std::string& folder, Stamps& stamps)
{
    const std::string path = folder + "/" + scores.Key(), source = scores.Write();
    if (stamps.IsMadeOf(scores.Key(), source) && std::filesystem::exists(path + ".acb")
        && std::filesystem::exists(path + ".awb"))
        return stamps.Add(scores.Key(), source);
    std::string cues, bank;
    int id = 0, sound = 0;
    for (const Json& score : scores.Expect(Json::Kind::List).Items())
    {
        SoundWave wave = Sounds::PlayScore(score);
        SetLevel(wave, score);
        std::vector<std::string> names = {score.Find("name")->Text()};
        if (const Json* others = score.Find("also"))
            for (const Json& name : others->Items())
                AddNames(names, name.Text());
        for (const std::string& name : names)
            cues += (cues.empty() ? "" : ",\n") + Describe(score, name, ++id, sound, wave.Frames());
        if (IsLooping(score))
            ExtendLoop(wave);
        bank += Sounds::EncodeVorbis(wave, Quality, ++sound);
    }
    if (!Shared::WriteFileSafely(path + ".acb", "{\"cues\": [\n" + cues + "\n]}\n")
        || !Shared::WriteFileSafely(path + ".awb", bank))
        throw std::runtime_error("can't write " + path);
    stamps.Add(scores.Key(), source);
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 3)
    {
        std::cerr << "hovra-sounds LIST OUTPUT-FOLDER\n";
        return 2;
    }
    try
    {
        const Json list = Json::Parse(Shared::ReadWholeFile(arguments[1]).value(), arguments[1]);
        Stamps stamps(std::string(arguments[2]) + "/Audio/stamps.txt");
        std::vector<std::future<void>> sheets;
        for (const Json& cues : list.Items())
            sheets.push_back(std::async(std::launch::async, [&] { WriteSheet(cues, arguments[2], stamps); }));
        for (auto& sheet : sheets)
            sheet.get();
        stamps.Save();
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "hovra-sounds: " << error.what() << "\n";
        return 1;
    }
}
