/*
 * Shows the featured coats and Glims of a draw in turn. Initialize collects them from the first
 * set, starts loading their pictures and starts Play, which the component moves on each frame.
 * Play shows one unit, waits for its picture, and goes on after some seconds or when the button
 * sets _next. A new Initialize replaces the list, so the routine is started afresh along with it.
 */
#include "draws/menu/GachaPickup.hpp"

#include "art/living/SpineCharaAnimation.hpp"
#include "engine/Clock.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(GachaPickup)

namespace
{

constexpr double TimeForEach = 5; // seconds

} // namespace

void GachaPickup::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _nobody, _spineParent, _image, _info, _simpleAnimation, _nextButton));
}

void GachaPickup::WhenCreated()
{
    // Only raises a flag. Play reads it while it waits, so a tap cuts the wait short but not the
    // animations.
    UIUtil::AddListener(_nextButton, {this, [this] { _next = true; }});
}

void GachaPickup::Initialize(const GachaUtil::GachaSets& sets, MstGachaDisplayTypeEnum displayType, int64_t gachaId)
{
    const auto& master = Master();
    _displayType = displayType;
    _datas.clear();
    if (!sets.empty())
    {
        // Coats come before Glims in the round, and an id without a record is skipped, so the
        // later steps can rely on the record.
        for (const int64_t id : GachaUtil::GetPickupStyles(sets.front(), master))
            if (const auto style = master.Get<MstPlayerStyleRecord>().Get(id))
                _datas.push_back({.StyleId = id,
                    .IsKeyCharacter = GachaUtil::IsKeyCharacter(gachaId, style, master),
                    .StyleRecord = style});
        for (const int64_t id : GachaUtil::GetPickupSpirits(sets.front(), master))
            if (const auto spirit = master.Get<MstSpiritRecord>().Get(id))
                _datas.push_back({.SpiritId = id, .SpiritRecord = spirit});
    }
    PreLoad();
    UIUtil::SetDisplay(_root, false); // until the first one is there
    UIUtil::SetDisplay(_nobody, _datas.empty());
    // Play must not run on an empty list: it reads the first entry at once and divides by the
    // size.
    _show.Start(_datas.empty() ? Routine() : Play());
}

// So that nobody waits for the next one.
void GachaPickup::PreLoad()
{
    // Lets go of the previous draw's pictures before loading those of this one.
    _batchLoader.Unload();
    for (const auto& unit : _datas)
        if (!unit.IsStyle())
            _batchLoader.Load<Picture>(SpriteManager::GetSpiritWholePath(unit.SpiritId));
        else if (const auto image = Master().Get<MstPlayerImageRecord>().Get(GetImageId(unit.StyleId)))
            if (const auto path = SpineManager::GetSpinePath(image->SpineId, SpineManager::Type::Large); !path.empty())
                _batchLoader.Load<Template>(path);
}

Routine GachaPickup::Play()
{
    // Goes round without end: with three units the index runs 0, 1, 2, 0.
    for (size_t i = 0;; i = (i + 1) % _datas.size())
    {
        UIUtil::SetDisplay(_root, false);
        Show(_datas[i]);
        while (IsLoading())
            co_yield Frame();
        UIUtil::SetDisplay(_root, true);
        UIUtil::Restart(_simpleAnimation, "Default");
        if (const auto person = _datas[i].IsStyle() ? _spineParent->GetPerson() : nullptr)
            person->Get<SpineCharaAnimation>()->PlayFaceAnim(MstDramaCharaFaceTypeEnum::Pose, false);
        // A single unit stays in view: the routine ends before the wait and the "Out" animation.
        if (_datas.size() < 2)
            co_return;
        // Cleared only now, so that a tap made while the picture was loading doesn't skip the unit
        // as soon as it appears.
        _next = false;
        for (const double end = Clock::GameTime() + TimeForEach; !_next && Clock::GameTime() < end;)
            co_yield Frame();
        co_yield UIUtil::WaitForPlayAnimation(_simpleAnimation, "Out");
    }
}

bool GachaPickup::IsLoading() const
{
    // Without a load state no Glim is being fetched, which is so while a coat is shown.
    return _spineParent->IsLoading() || (_spiritLoadInfo.LoadState && !_spiritLoadInfo.LoadState->IsDone());
}

// The finest clothes for an event, else the first ones.
int64_t GachaPickup::GetImageId(int64_t styleId) const
{
    const auto& master = Master();
    if (_displayType != MstGachaDisplayTypeEnum::Event)
        return GachaUtil::GetImageIdFromStyleId(styleId, master);
    // The highest rarity wins and a tie keeps the earlier image: of rarities 3, 5, 5 the second is
    // taken. If none is above 0, the id stays 0.
    int64_t imageId = 0, rarity = 0;
    for (const auto& image : master.Get<MstPlayerImageRecord>().Each(&MstPlayerImageRecord::StyleId, styleId))
        if (image.RarityId > rarity)
        {
            imageId = image.Id;
            rarity = image.RarityId;
        }
    return imageId;
}

void GachaPickup::Show(const GachaOpenData& unit)
{
    _info->Initialize(unit);
    UIUtil::SetDisplay(_spineParent, unit.IsStyle());
    UIUtil::SetDisplay(_image, false);
    _spiritLoadInfo.Cancel(); // a Glim that is still on its way would cover whoever comes now
    if (unit.IsStyle())
        _spineParent->Show(GetImageId(unit.StyleId), SpineManager::Type::Large);
    else
        SpriteManager::SetSpiritWhole(_image, unit.SpiritId, _spiritLoadInfo);
}

} // namespace App
