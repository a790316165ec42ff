/*
 * Presents a spirit's evolution as a full-screen cut-in: the old and new grade, the ability and,
 * if there is one, the skill that the step brings. Show creates it, fills it, waits for Play and
 * destroys it. Initialize starts loading the pictures, and Play keeps the cut-in hidden until they
 * are there.
 */
#include "spirits/SpiritEvolutionCutIn.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/spirit/CalcSpiritDismantle.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/skill.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(SpiritEvolutionCutIn)

void SpiritEvolutionCutIn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_spiritRoot, _spiritBackImage, _beforeGradeText, _afterGradeText, _skillChangeInfoText, _ability,
        _skill, _rarityBreakResultStars, _animation, _tapScreen));
}

Routine SpiritEvolutionCutIn::Show(Ref<const Template> source, Ref<SpiritData> before, Ref<SpiritData> after)
{
    const auto cutIn = Instantiate<SpiritEvolutionCutIn>(source);
    cutIn->Initialize(before, after);
    // Play returns after the closing animation, so the object must not be destroyed before this
    // wait is over.
    co_yield cutIn->Play(GetMaxRarityId(after));
    cutIn->GetSceneObject()->Destroy();
}

void SpiritEvolutionCutIn::Initialize(const Ref<SpiritData>& before, const Ref<SpiritData>& after)
{
    const auto& master = Master();
    SpriteManager::SetSpiritWhole(_spiritBackImage, after->SpiritId, _loadInfo);
    _spirit2DLoader.Load(*after, _spiritRoot, true);
    UIUtil::SetText(_beforeGradeText, std::string(GetGradeName(before, master)));
    UIUtil::SetText(_afterGradeText, std::string(GetGradeName(after, master)));

    // The spirit passed as after has already grown, so its own count names the step just taken:
    // going from 1 to 2 looks up step 2.
    const auto step = GetEvolutionOfStep(*after, master, after->EvolutionCnt);
    const auto skill = step ? master.Get<MstSkillRecord>().Get(step->SkillId) : nullptr;
    // A step may be missing, name no skill, or point to a record whose Id is not positive. In each
    // case the skill panel and its text are hidden, and the return below keeps step and skill from
    // being dereferenced.
    const bool hasSkill = skill && skill->Id > 0;
    _ability->Initialize(FieldOf(step, &MstSpiritEvolutionRecord::AbilityId), true);
    UIUtil::SetDisplay(_skill, hasSkill);
    UIUtil::SetDisplay(_skillChangeInfoText, hasSkill);
    if (!hasSkill)
        return;
    _skill->Initialize(after, false);
    UIUtil::SetText(_skillChangeInfoText,
        Message::Get(MstMessageTypeEnum::MsgSkillChange, {int32_t(step->SkillSlot), skill->DisplayName}));
}

Routine SpiritEvolutionCutIn::Play(int64_t maxRarity)
{
    // Hidden first, so that the player does not see the texts without the pictures. The sound and
    // the animations wait for both loads as well.
    UIUtil::SetDisplay(this, false);
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    // This loader is polled once a frame, unlike the picture above, which has a state to wait on.
    while (!_spirit2DLoader.IsDone())
        co_yield Frame();
    UIUtil::SetDisplay(this, true);
    AudioManager::PlaySe(SeMap::BundleCue::Se_SpiritEvolution);
    _rarityBreakResultStars->PlayAtOnce(_spirit2DLoader.Rarity, maxRarity);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
}

} // namespace App
