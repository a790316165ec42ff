/*
 * Shows the category of a gained ability over somebody, plays one clip and destroys itself.
 * Initialize sets the icon, the effect and the colours and gives Play to _life, which moves on
 * only when EachFrame updates it.
 */
#include "battle/hud/FlyTextAbility.hpp"

#include "art/sprites/PicturePaths.hpp"
#include "data/queries/ability/MstAbilityElementRecordExtensions.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(FlyTextAbility)

void FlyTextAbility::Bind(SceneFields& fields)
{
    CharacterUi::Bind(fields);
    fields.Bind(NAMED(_clipPlayer, _abilityCategoryIcon, _text));
    fields.BindOptional(NAMED(_prefabSet, _nullPrefab, _imageEff, _colors));
}

void FlyTextAbility::Initialize(App::EntityActor* entityActor, const AdditionalAbilityElementData& data)
{
    CharacterUi::Initialize(entityActor, {0, 0.75f, 0});
    // Without element data the category is null, and the effect and colours are left out; the clip
    // still plays, as its end is what destroys the object.
    const auto category = data.AbilityElementData
        ? GetAbilityCategoryRecord(data.AbilityElementData->GetAbilityElementRecord())
        : nullptr;
    _abilityCategoryIcon->Picture = GetPicturePath(category);
    _abilityCategoryIcon->SetEnabled(!_abilityCategoryIcon->Picture.empty());
    if (category)
    {
        if (const auto effect = _prefabSet ? _prefabSet->GetPrefab(category->ContainerName) : nullptr)
            Instantiate(effect, _nullPrefab);
        const Colour colour = _colors ? _colors->GetColor(category->ContainerName) : Colour();
        UIUtil::SetColor(_text, colour);
        for (const auto& image : _imageEff)
            UIUtil::SetColor(image, colour);
    }
    _life.Start(Play());
}

Routine FlyTextAbility::Play()
{
    UIUtil::SetDisplay(_clipPlayer, true);
    _clipPlayer->IgnoresTimeScale = true;
    co_yield UIUtil::WaitForPlayAnimation(_clipPlayer, "Default");
    GetSceneObject()->Destroy();
}

} // namespace App
