/*
 * Presents a won weapon, and in a second component the cut-in of the character who brought it.
 * WeaponReward::Play loads the model while nothing is shown yet, then fills in the facts, plays
 * the grade with the abilities and waits for a tap before it fades out and drops the model.
 * WeaponRewardCutIn::Play fills its texts, waits for the character's picture and plays its
 * animation once. Both are routines that return when their show is over, so a caller can play one
 * after the other.
 */
#include "gear/reward/WeaponReward.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/user/UserWeaponDataExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/panels/StoneSlots.hpp"
#include "records/master/ability.hpp"
#include "records/master/chara.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/weapon.hpp"
#include "records/user/gear.hpp"
#include "sns/SnsManager.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponReward)
HOVRA_COMPONENT(WeaponRewardCutIn)

namespace
{

// The clip and the sound that belong to one grade.
struct GradeShow
{
    const char* Clip;
    SeMap::BundleCue Sound;
};

GradeShow GetGradeShow(int64_t grade)
{
    switch (grade)
    {
    case 3: return {"InS", SeMap::BundleCue::Se_GoodWeapon_S};
    case 2: return {"InA", SeMap::BundleCue::Se_GoodWeapon_A};
    // Grades other than 2 and 3 share the plain show.
    default: return {"In", SeMap::BundleCue::Se_GoodWeapon};
    }
}

} // namespace

void WeaponReward::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rootAnime, _crownAnime, _newAnime, _gradeAnime, _objKeycharaMark, _objAbilities, _textWeaponName,
        _textWeaponCrownName, _textWeaponAtkNum, _textWeaponMaxAtkNum, _textGrade, _rarityStars, _rarityEffects,
        _weaponRarityColors, _sideImages, _emblemImages, _weaponAbilityItems, _stoneAbilityItems, _model3DTexture,
        _modelStage, _tapScreen, _captureBtn, _weaponListItem));
}

// The setting is taken by value, since the routine waits many frames and the caller's own may be
// gone by then.
Routine WeaponReward::Play(Setting setting)
{
    const auto weapon = setting.Weapon;
    if (!weapon)
        co_return;
    // Waits for the model first, so that the panel doesn't open with an empty picture.
    co_yield ShowModel(weapon->WeaponId);
    UIUtil::SetDisplay(this, true);
    // Hidden until their turn, as a panel used before may still show them.
    for (const auto& later : {_gradeAnime, _newAnime})
        UIUtil::SetDisplay(later, false);
    UIUtil::SetDisplay(_objAbilities, false);
    UIUtil::SetDisplay(_captureBtn, false);
    if (setting.IsSkip)
        _captureBtn->GetTransform()->SetLocalPosition({594, 264, 0});
    ShowFacts(setting);
    _rootAnime->Restart("Default");
    // Queued, so the loop starts when "Default" has ended.
    _rootAnime->PlayQueued("Loop", ClipPlayer::QueueMode::CompleteOthers);

    // Comes back when the grade clip is over, so the mark for a new weapon never overlaps it.
    co_yield PlayGrade(weapon);
    if (setting.IsNew)
    {
        AudioManager::PlaySe(SeMap::BundleCue::Se_New_01);
        UIUtil::SetDisplay(_newAnime, true);
        _newAnime->Restart("In");
    }
    // Without a message there is nothing to share, and the button isn't set up. The data is copied
    // into the callback.
    if (setting.SnsData.MessageType != MstSnsMessageEnum::Invalid)
        SnsManager::ShareFrom(_captureBtn, this, {Always, [data = setting.SnsData] { return data; }});
    // Shown this late, so that a tap during the grade show doesn't close the panel.
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    UIUtil::SetDisplay(_captureBtn, false);
    // The panel and its model stay until the closing clip has played.
    co_yield UIUtil::WaitForPlayAnimation(_rootAnime, "Out");
    UIUtil::SetDisplay(this, false);
    EndModel();
}

// ---- the model

Routine WeaponReward::ShowModel(int64_t weaponId)
{
    // Drops a model left from an earlier show, so that there is one at a time.
    EndModel();
    _weaponModel = Instantiate<WeaponInfoModel>(_modelStage);
    _weaponModel->Initialize(weaponId);
    // The model can be destroyed during the wait. The handle then tests false, which ends the loop
    // and leaves the picture alone.
    while (_weaponModel && !_weaponModel->Ready())
        co_yield Frame();
    if (!_weaponModel)
        co_return;
    _model3DTexture->SetPicture(_weaponModel->GetRenderTexture()->Show());
    UIUtil::SetDisplay(_model3DTexture, true);
}

void WeaponReward::EndModel()
{
    if (_weaponModel)
        _weaponModel->GetSceneObject()->Destroy();
}

// ---- what it is

void WeaponReward::ShowFacts(const Setting& setting)
{
    const auto& weapon = setting.Weapon;
    const std::string crown = GetCrownName(weapon, Master());
    UIUtil::SetText(_textWeaponName, GetWeaponName(weapon, Master(), false, false));
    UIUtil::SetText(_textWeaponCrownName, crown);
    // The crown's animation is shown and started just for weapons that have a crown name.
    UIUtil::SetDisplay(_crownAnime, !crown.empty());
    if (!crown.empty())
        _crownAnime->Restart("Default");
    UIUtil::SetText(_textGrade, GetGradeString(weapon, Master()));
    UIUtil::SetText(_textWeaponAtkNum, std::to_string(GetAttack(weapon, Master())));
    UIUtil::SetText(_textWeaponMaxAtkNum, std::to_string(GetMaxAttack(weapon, Master())));
    UIUtil::SetDisplay(_objKeycharaMark, setting.IsKeycharaBonus);
    _weaponListItem->Initialize(GetSceneObject(), {.Weapon = weapon, .DispParam = WeaponListItem::DispParam::Rarity});
    _rarityStars->Initialize(weapon);
    ShowRarity(GetRarity(weapon, Master()));
}

void WeaponReward::ShowRarity(int64_t rarityId)
{
    // Two digits serve as the key: a rarity of 4 gives "04", which shows the effects with "04"
    // anywhere in their name and picks the colour for the side and emblem images.
    const std::string name = Format("{0:D2}", {rarityId});
    for (const auto& effect : _rarityEffects)
        UIUtil::SetDisplay(effect, effect->Name.find(name) != std::string::npos);
    for (const auto& images : {_sideImages, _emblemImages})
        for (const auto& image : images)
            UIUtil::SetColor(image, _weaponRarityColors->GetColor(name));
}

Routine WeaponReward::PlayGrade(Ref<WeaponData> weapon)
{
    const GradeShow show = GetGradeShow(weapon->Grade);
    // A rarity of 1 plays its clip without a sound.
    if (GetRarity(weapon, Master()) > 1)
        AudioManager::PlaySe(show.Sound);
    UIUtil::SetDisplay(_gradeAnime, true);
    _gradeAnime->Restart(show.Clip);
    // The abilities appear 0.2 seconds into the clip and their effects start 0.1 seconds later,
    // while the clip goes on.
    co_yield Seconds{0.2f};
    ShowAbilities(*weapon);
    UIUtil::SetDisplay(_objAbilities, true);
    co_yield Seconds{0.1f};
    for (const auto& row : _weaponAbilityItems)
        row->StartEffect();
    // Takes up what is left of the clip, however long it is.
    while (!_gradeAnime->IsFinished(show.Clip))
        co_yield Frame();
}

void WeaponReward::ShowAbilities(const WeaponData& weapon)
{
    const auto record = GetWeaponRecord(&weapon);
    // Cleared first, because the rows may still hold another weapon's abilities and the code below
    // fills just as many as it needs.
    for (const auto& row : _weaponAbilityItems)
    {
        row->SetEmpty();
        UIUtil::SetDisplay(row, false);
    }
    auto row = _weaponAbilityItems.begin();
    // The place bonus takes the first row, and is shown here for a limit break count of 0.
    if (GetPlaceBonusRecord(record, Master()) && HavePlaceBonus(record, Master()) && row != _weaponAbilityItems.end())
    {
        UIUtil::SetDisplay(*row, true);
        (*row++)->InitializePlaceBonus(weapon.WeaponId, 0);
    }
    // Counts abilities alone. With 3 rows and a place bonus, slots 1 and 2 go into the second and
    // third row, and a third ability finds no room.
    int64_t slot = 0;
    for (const auto& element : GetAbilityElementRecords(&weapon, Master()))
    {
        if (row == _weaponAbilityItems.end())
            break;
        ++slot;
        UIUtil::SetDisplay(*row, true);
        (*row)->InitializeWeaponAbility(weapon.WeaponId, slot, element->Id, false);
        (*row++)->SetEffect(element, GetAbilityElementColorGrade(record, Master(), slot, element->Id));
    }
    // The empty callback leaves the stones without an answer to a tap.
    ShowStoneSlots(_stoneAbilityItems, weapon, {});
}

// ---- whose presence brought it

Routine WeaponRewardCutIn::Play(int64_t worldLayerId, int64_t styleId)
{
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(worldLayerId);
    const auto style = Master().Get<MstPlayerStyleRecord>().Get(styleId);
    // An unknown style gives no character instead of reading through null.
    const auto chara = style ? Master().Get<MstCharaRecord>().Get(style->CharaId) : nullptr;
    UIUtil::SetText(_textSkillName,
        Message::Get(MstMessageTypeEnum::KeycharacterJudgementActivate,
            {std::string(layer ? layer->LayerName : Text::Empty())}));
    UIUtil::SetText(
        _textCharaName, Message::Get(MstMessageTypeEnum::KeycharacterJudgementSkill, {GetDisplayName(chara)}));
    SpriteManager::SetStyleKneeUp(_imgStyle, styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    // Hidden while the picture loads, so that the one before isn't seen.
    UIUtil::SetDisplay(this, false);
    // Without a load state there is nothing to wait for.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    UIUtil::SetDisplay(this, true);
    // The three effect layers repeat the character's picture, so they can take it over only after
    // it has loaded.
    for (const auto& image : {_imgStyleGlow, _imgStyleOutLine, _imgStyleAdd})
    {
        image->SetPicture(_imgStyle->GetPicture());
        image->SetEnabled(_imgStyle->IsEnabled());
    }
    AudioManager::PlaySe(SeMap::BundleCue::Se_Skill_KeyCharacter);
    AudioManager::PlayVoice(styleId, VoiceMap::BundleStyleCue::ItemGet01);
    co_yield UIUtil::WaitForPlayAnimation(_animRoot, "Default");
}

} // namespace App
