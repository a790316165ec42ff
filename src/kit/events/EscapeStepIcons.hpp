#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// An icon with several looks, of which one is seen at a time. A layout that lacks one of them stays as it is.
template <class Type>
class LookIcon : public QelComponent
{
public:
    using IconType = Type;

    void Initialize(IconType type)
    {
        if (_icons.size() < size_t(IconType::Max))
            return;
        for (size_t i = 0; i < _icons.size(); ++i)
            if (_icons[i])
                _icons[i]->SetActive(i == size_t(type));
    }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icons)); }

    std::vector<Handle<SceneObject>> _icons;
};

enum class EscapeBootsType
{
    Default,
    Off,
    On,
    Max
};
enum class EscapeFeatherType
{
    Off,
    On,
    Full,
    Max
};

// How fast feathers let the crew run, one icon a step: events/EscapeBootsIcon.json
class EscapeBootsIcon final : public LookIcon<EscapeBootsType>
{
};

// How many feathers were carried out of a cave: events/EscapeFeatherIcon.json
class EscapeFeatherIcon final : public LookIcon<EscapeFeatherType>
{
};

} // namespace App
