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

// So few pixels, drawn large and smooth, are a blur.
constexpr int Width = 120, Radius = 2;

// Each pixel becomes the mean of those around its place in the larger picture.
std::vector<uint8_t> Shrink(const Bitmap& from, int width, int height)
{
    std::vector<uint8_t> pixels;
    pixels.reserve(size_t(width) * size_t(height) * 4);
    const int step = std::max(1, from.Width / width / 2);
    const int reachX = from.Width * Radius / width, reachY = from.Height * Radius / height;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
        {
            const int middleX = (2 * x + 1) * from.Width / width / 2, middleY = (2 * y + 1) * from.Height / height / 2;
            int sum[3] = {}, count = 0;
            for (int fromY = std::max(0, middleY - reachY); fromY < std::min(from.Height, middleY + reachY);
                fromY += step)
                for (int fromX = std::max(0, middleX - reachX); fromX < std::min(from.Width, middleX + reachX);
                    fromX += step, ++count)
                    for (int i = 0; i < 3; ++i)
                        sum[i] += from.Pixels[size_t(fromY * from.Width + fromX) * 4 + size_t(i)];
            for (const int part : sum)
                pixels.push_back(uint8_t(part / std::max(1, count)));
            pixels.push_back(255);
        }
    return pixels;
}

} // namespace

std::shared_ptr<const Picture> Take(Camera* camera)
{
    if (!Window::IsOpen())
        return nullptr;
    const Vector2 screen = Window::Size();
    const int height = std::max(1, int(screen.Y / screen.X * Width));
    if (!camera)
    {
        float& cover = NowLoading::Instance()->Get<CanvasGroup>()->Opacity; // what lies behind it
        const float before = std::exchange(cover, 0.0f);
        const Bitmap frame = Program::CaptureFrame();
        cover = before;
        return frame.Pixels.empty() ? nullptr : MakePicture({Width, height, Shrink(frame, Width, height)});
    }
    const auto before = std::exchange(camera->Target, std::make_shared<DrawTarget>(Width, height, 8));
    camera->DrawNow();
    return std::exchange(camera->Target, before)->Show();
}

} // namespace App::DramaBackdrop
