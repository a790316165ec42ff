#include "drama/player/DramaBackdrop.hpp"

#include "dialogs/NowLoading.hpp"
#include "engine/draw/MakePicture.hpp"
#include "engine/draw/Window.hpp"
#include "engine/Program.hpp"
#include "engine/ui/CanvasGroup.hpp"

#include <algorithm>

namespace App::DramaBackdrop
{

namespace
{

// What lies behind a talk is seen, and isn't read.
constexpr int Width = 720, Softness = 7, Times = 3; // three even blurs look like a round one

// Each pixel becomes the mean of those that it takes the place of.
Bitmap Shrink(const Bitmap& from, int width, int height)
{
    Bitmap small{width, height, {}};
    small.Pixels.reserve(size_t(width) * size_t(height) * 4);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const int left = x * from.Width / width, right = std::max(left + 1, (x + 1) * from.Width / width);
            const int top = y * from.Height / height, bottom = std::max(top + 1, (y + 1) * from.Height / height);
            int sum[4] = {};
            for (int fromY = top; fromY < bottom; ++fromY)
                for (int fromX = left; fromX < right; ++fromX)
                    for (int i = 0; i < 4; ++i)
                        sum[i] += from.Pixels[size_t(fromY * from.Width + fromX) * 4 + size_t(i)];
            for (const int part : sum)
                small.Pixels.push_back(uint8_t(part / ((right - left) * (bottom - top))));
        }
    return small;
}

// Each pixel of a row or column becomes the mean of its neighbours there. The sum moves along with it, so that a wide
// blur takes no longer than a narrow one.
void SoftenLine(std::vector<uint8_t>& pixels, size_t first, size_t step, int count)
{
    constexpr int window = 2 * Softness + 1;
    std::vector<uint8_t> before(static_cast<size_t>(count));
    for (size_t channel = 0; channel < 3; ++channel)
    {
        for (int i = 0; i < count; ++i)
            before[size_t(i)] = pixels[(first + size_t(i) * step) * 4 + channel];
        const auto at = [&](int i) { return int(before[size_t(std::clamp(i, 0, count - 1))]); };
        int sum = Softness; // to round
        for (int i = -Softness; i <= Softness; ++i)
            sum += at(i);
        for (int i = 0; i < count; ++i)
        {
            pixels[(first + size_t(i) * step) * 4 + channel] = uint8_t(sum / window);
            sum += at(i + Softness + 1) - at(i - Softness);
        }
    }
}

void Soften(Bitmap& picture)
{
    for (int y = 0; y < picture.Height; ++y)
        SoftenLine(picture.Pixels, size_t(y) * size_t(picture.Width), 1, picture.Width);
    for (int x = 0; x < picture.Width; ++x)
        SoftenLine(picture.Pixels, size_t(x), size_t(picture.Width), picture.Height);
}

Bitmap FrameOf(Camera* camera)
{
    if (!camera)
    {
        float& cover = NowLoading::Instance()->Get<CanvasGroup>()->Opacity; // what lies behind it
        const float before = std::exchange(cover, 0.0f);
        Bitmap frame = Program::CaptureFrame();
        cover = before;
        return frame;
    }
    const Vector2 screen = Window::Size();
    const auto target = std::make_shared<DrawTarget>(int(screen.X), int(screen.Y));
    const auto before = std::exchange(camera->Target, target);
    camera->DrawNow();
    camera->Target = before;
    target->Begin();
    Bitmap frame = Window::Capture();
    target->End();
    return frame;
}

} // namespace

std::shared_ptr<const Picture> Take(Camera* camera)
{
    if (!Window::IsOpen())
        return nullptr;
    const Vector2 screen = Window::Size();
    const int height = std::max(1, int(screen.Y / screen.X * Width));
    const Bitmap frame = FrameOf(camera);
    if (frame.Pixels.empty())
        return nullptr;
    Bitmap picture = Shrink(frame, Width, height);
    for (int i = 0; i < Times; ++i)
        Soften(picture);
    return MakePicture(std::move(picture));
}

} // namespace App::DramaBackdrop
