/*
 * Shows one contribution rank as two layered pictures, a ground and a text. Initialize looks up
 * the rank's row in the design data, hides the whole object when there is nothing to show, and
 * otherwise takes each picture by name from its own sprite container.
 */
#include "kit/icons/ContributionRankIcon.hpp"

#include "data/queries/event/MstContributionEventRecordExtensions.hpp"
#include "records/master/event.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(ContributionRankIcon)

void ContributionRankIcon::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_base, _text, _baseContainer, _textContainer));
}

void ContributionRankIcon::Initialize(MstContributionRankEnum rank)
{
    const auto row = GetParamRecord(rank, Master());
    const bool isShown = rank != MstContributionRankEnum::None && row;
    GetSceneObject()->SetActive(isShown);
    if (!isShown)
        return;
    // The picture now on the image goes in as the fallback for a name that isn't found.
    const auto show = [](Image* image, const SpriteContainer* container, const std::string& name)
    { UIUtil::SetDisplay(image, container->TryGetSprite(name, image->Picture)); };
    show(_base, _baseContainer, row->IconBaseName);
    show(_text, _textContainer, row->IconTextName);
}

} // namespace App
