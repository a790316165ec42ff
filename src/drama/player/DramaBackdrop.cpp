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

// Smaller than the screen, and soft enough to be drawn large without a trace of its pixels.
constexpr int Width = 240, Softness = 2, Times = 3;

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

// Each pixel becomes the mean of its neighbours in one direction.
void Soften(Bitmap& picture, int across, int down)
{
    const std::vector<uint8_t> before = picture.Pixels;
    for (int y = 0; y < picture.Height; ++y)
        for (int x = 0; x < picture.Width; ++x)
        {
            int sum[3] = {Softness, Softness, Softness}; // to round
            for (int near = -Softness; near <= Softness; ++near)
            {
                const int nearX = std::clamp(x + near * across, 0, picture.Width - 1);
                const int nearY = std::clamp(y + near * down, 0, picture.Height - 1);
                for (size_t i = 0; i < 3; ++i)
                    sum[i] += before[size_t(nearY * picture.Width + nearX) * 4 + i];
            }
            for (size_t i = 0; i < 3; ++i)
                picture.Pixels[size_t(y * picture.Width + x) * 4 + i] = uint8_t(sum[i] / (2 * Softness + 1));
        }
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
    {
        Soften(picture, 1, 0);
        Soften(picture, 0, 1);
    }
    return MakePicture(std::move(picture));
}

} // namespace App::DramaBackdrop
