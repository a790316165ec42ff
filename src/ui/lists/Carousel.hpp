#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"
#include "engine/Template.hpp"

#include <vector>

namespace App
{

class CarouselMark final : public QelComponent
{
public:
    void SetMark(bool on);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_onMark, _offMark)); }

    Handle<SceneObject> _onMark, _offMark;
};

// The dots below a strip of pages; the one of the page that is seen is lit.
class Carousel final : public QelComponent
{
public:
    void Initialize(int markCount);
    void SetMark(int idx);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_carouselMarkPrefab, _markRoot)); }

    Ref<const Template> _carouselMarkPrefab;
    Handle<SceneObject> _markRoot;
    std::vector<Handle<CarouselMark>> _carouselMarks;
};

} // namespace App
