#include "ui/lists/Carousel.hpp"

#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CarouselMark)
HOVRA_COMPONENT(Carousel)

void CarouselMark::SetMark(bool on)
{
    UIUtil::SetDisplay(_onMark, on);
    UIUtil::SetDisplay(_offMark, !on);
}

void Carousel::Initialize(int markCount)
{
    for (const auto& mark : _carouselMarks)
        mark->GetSceneObject()->Destroy();
    _carouselMarks.clear();
    while (int(_carouselMarks.size()) < markCount)
        _carouselMarks.push_back(Instantiate<CarouselMark>(_carouselMarkPrefab, _markRoot));
}

void Carousel::SetMark(int idx)
{
    if (idx >= int(_carouselMarks.size()))
        return;
    for (int i = 0; i < int(_carouselMarks.size()); ++i)
        _carouselMarks[size_t(i)]->SetMark(i == idx);
}

} // namespace App
