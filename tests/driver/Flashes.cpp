#include "tests/driver/Flashes.hpp"

#include "base/SafeFile.hpp"
#include "engine/draw/Window.hpp"
#include "engine/FrameLoop.hpp"
#include "engine/Program.hpp"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <iostream>

using namespace Engine;

namespace
{

constexpr size_t Longest = 5, Kept = Longest + 4; // frames
constexpr size_t After = Kept - 2; // the first one without it
constexpr int LeastChange = 26; // of 255
constexpr int Across = 360; // pixels of a small picture

Bitmap Shrink(const Bitmap& whole)
{
    const int step = std::max(1, whole.Width / Across);
    Bitmap small{whole.Width / step, whole.Height / step, {}};
    for (int y = 0; y < small.Height; ++y)
        for (int x = 0; x < small.Width * 4; ++x)
        {
            int sum = 0;
            for (int i = 0; i < step * step; ++i)
                sum +=
                    whole.Pixels[size_t(((y * step + i / step) * whole.Width + x / 4 * step + i % step) * 4 + x % 4)];
            small.Pixels.push_back(uint8_t(sum / (step * step)));
        }
    return small;
}

} // namespace

Flashes::Flashes(std::string folder) : _folder(std::move(folder))
{
    std::filesystem::create_directories(_folder);
    if (!Window::IsOpen() && !Window::Open({"Hovra", int(Window::Size().X), int(Window::Size().Y), true}))
        throw std::runtime_error("nothing can be drawn");
    FrameLoop::AddStep(FrameLoop::Phase::Draw, {this, &Flashes::See});
}

Flashes::~Flashes() { FrameLoop::RemoveStep(FrameLoop::Phase::Draw, {this, &Flashes::See}); }

void Flashes::See()
{
    _frames.push_back(Shrink(Program::CaptureFrame()));
    if (_frames.front().Pixels.size() != _frames.back().Pixels.size())
        _frames.erase(_frames.begin(), _frames.end() - 1); // another size of the window
    if (_frames.size() > Kept)
        _frames.pop_front();
    if (++_count < _quietUntil || _frames.size() < Kept)
        return;
    size_t most = 0, length = 0;
    for (size_t i = 1; i <= Longest; ++i)
        if (const size_t pixels = CountPixels(i); pixels > most)
        {
            most = pixels;
            length = i;
        }
    constexpr size_t Share = 250; // of the picture: anything smaller is hardly seen
    if (most <= _frames.back().Pixels.size() / 4 / Share)
        return;
    Keep(length);
    _quietUntil = _count + int(Longest);
}

size_t Flashes::CountPixels(size_t length) const
{
    const size_t before = After - length - 1;
    size_t count = 0;
    for (size_t pixel = 0; pixel < _frames.back().Pixels.size(); pixel += 4)
    {
        const auto apart = [&](size_t frame) // from the next one
        {
            int most = 0;
            for (size_t i = pixel; i < pixel + 3; ++i)
                most = std::max(most, std::abs(_frames[frame].Pixels[i] - _frames[frame + 1].Pixels[i]));
            return most;
        };
        int least = 255;
        for (size_t frame = before + 1; frame < After && least > LeastChange; ++frame)
        {
            int most = 0;
            for (size_t i = pixel; i < pixel + 3; ++i)
            {
                const auto [low, high] = std::minmax(_frames[before].Pixels[i], _frames[After].Pixels[i]);
                most = std::max({most, _frames[frame].Pixels[i] - high, low - _frames[frame].Pixels[i]});
            }
            least = std::min(least, most);
        }
        bool isSteady = least > LeastChange; // else something moves there
        for (size_t frame = before - 1; frame <= After && isSteady; ++frame)
            isSteady = frame == before || frame + 1 == After || apart(frame) * 2 <= least;
        count += isSteady;
    }
    return count;
}

// Three by three, the ones that are meant under a red line.
void Flashes::Keep(size_t length) const
{
    const int width = _frames.back().Width, height = _frames.back().Height;
    Bitmap sheet{width * 3, height * 3, {}};
    for (int y = 0; y < sheet.Height; ++y)
        for (size_t column = 0; column < 3; ++column)
        {
            const size_t frame = size_t(y / height) * 3 + column;
            const auto row = _frames[frame].Pixels.begin() + ptrdiff_t(y % height) * width * 4;
            const size_t start = sheet.Pixels.size();
            sheet.Pixels.insert(sheet.Pixels.end(), row, row + width * 4);
            if (y % height < 4 && frame < After && frame + length >= After)
                for (size_t i = start; i < sheet.Pixels.size(); i += 4)
                    sheet.Pixels[i] = 255, sheet.Pixels[i + 1] = sheet.Pixels[i + 2] = 0;
        }
    const std::string file = _folder + "/" + std::to_string(_count) + ".png";
    if (!Shared::WriteFileSafely(file, EncodePng(sheet)))
        throw std::runtime_error("the picture can't be written");
    std::cout << "  " << file << ": " << length << (length == 1 ? " frame" : " frames") << std::endl;
}
