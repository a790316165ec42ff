#pragma once
#include "core/QelComponent.hpp"
#include "engine/ui/Image.hpp"
#include "records/master/event_names.hpp"
#include "ui/containers/Containers.hpp"

namespace App
{

// How much somebody has helped the harbour.
class ContributionRankIcon final : public QelComponent
{
public:
    void Initialize(MstContributionRankEnum rank); // hidden for None

private:
    void Bind(SceneFields& fields) override;

    Handle<Image> _base, _text;
    Handle<SpriteContainer> _baseContainer, _textContainer;
};

} // namespace App
