// hovra-sounds LIST OUTPUT-FOLDER
// Plays every sound of the list (see Score.hpp) and writes the cue sheets that it names:
//   "Audio/Se/SystemSe": [{"id": 3, "name": "Se_Tap", "peak": -15, …}, …]
// A sound is made as loud as it says: "loudness" in LUFS for what goes on, "peak" in dBFS for what is short.
#include "base/SafeFile.hpp"
#include "sounds/Loudness.hpp"
#include "sounds/Score.hpp"
#include "sounds/VorbisWriter.hpp"

#include <cmath>
#include <future>
#include <iostream>

namespace
{

using Engine::SoundWave;
using Shared::Json;

constexpr float Quality = 0.2f; // of Vorbis, about 96 kbit/s
constexpr float HighestPeak = -2;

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

void WriteSheet(const Json& cues, const std::string& folder)
{
    std::string sheet, bank;
    int sound = 0;
    for (const Json& score : cues.Expect(Json::Kind::List).Items())
    {
        SoundWave wave = Sounds::PlayScore(score);
        SetLevel(wave, score);
        bank += Sounds::EncodeVorbis(wave, Quality, sound + 1);
        sheet += sound ? ",\n" : "{\"cues\": [\n";
        sheet += "  {\"id\": " + std::to_string(std::lround(score.Find("id")->Number())) + ", \"name\": \""
            + score.Find("name")->Text() + "\", \"sound\": " + std::to_string(sound++);
        if (const Json* loops = score.Find("loops"); loops && loops->Flag())
            sheet += ", \"loop\": [0, " + std::to_string(wave.Frames()) + "]";
        sheet += "}";
    }
    const std::string path = folder + "/" + cues.Key();
    if (!Shared::WriteFileSafely(path + ".acb", sheet + "\n]}\n") || !Shared::WriteFileSafely(path + ".awb", bank))
        throw std::runtime_error("can't write " + path);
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
        std::vector<std::future<void>> sheets;
        for (const Json& cues : list.Items())
            sheets.push_back(std::async(std::launch::async, [&] { WriteSheet(cues, arguments[2]); }));
        for (auto& sheet : sheets)
            sheet.get();
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "hovra-sounds: " << error.what() << "\n";
        return 1;
    }
}
