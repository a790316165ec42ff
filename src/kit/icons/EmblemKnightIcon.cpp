/*
 * Loads an order's emblem into a main image and a mask image, both under the same id and icon
 * name. The id comes from Initialize or, for icons set up to fill themselves, from the _autoLoad
 * choice when the icon is created.
 */
#include "kit/icons/EmblemKnightIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style.hpp"

namespace App
{

HOVRA_COMPONENT(EmblemKnightIcon)

namespace
{

int64_t GetEmblemId(EmblemKnightIcon::AutoLoadEmblem emblem)
{
    using enum EmblemKnightIcon::AutoLoadEmblem;
    switch (emblem)
    {
    case South17: return 10117;
    case Central: return 10000;
    case North: return 10200;
    case South: return 10300;
    case East: return 10400;
    case West: return 10500;
    default: return 0;
    }
}

} // namespace

void EmblemKnightIcon::Bind(SceneFields& fields) { fields.BindOptional(NAMED(_image, _maskImage, _autoLoad)); }

void EmblemKnightIcon::WhenCreated()
{
    if (_autoLoad != AutoLoadEmblem::None)
    {
        // This only reserves the id, replacing an earlier one: the base class loads it at the end,
        // once _image has been found.
        Request(GetEmblemId(_autoLoad));
        if (!_image)
            _image = Get<Image>();
    }
    LoadingIcon::WhenCreated();
}

void EmblemKnightIcon::Load(int64_t emblemId)
{
    // An id without a record, such as the 0 for None, leaves both images as they are.
    const auto emblem = Master().Get<MstPlayerEmblemRecord>().Get(emblemId);
    if (!emblem)
        return;
    SpriteManager::SetEmblemImage(_image, emblemId, emblem->IconName, _loadInfo);
    SpriteManager::SetEmblemImage(_maskImage, emblemId, emblem->IconName, _maskLoadInfo);
}

} // namespace App
