/*
 * Carries out cut-in commands on panels kept in _infos, at most one for each position. An In
 * command reuses a panel that already shows the same person and face; otherwise it takes the old
 * one away, builds a new one from its template and lets it come in. Out removes a panel, and
 * Replace changes the face and the line of one that stays. A CutInInfo owns its scene object, so
 * dropping its map entry also takes the panel off the stage.
 */
#include "drama/overlay/DramaCutIn.hpp"

#include "drama/overlay/DramaCutInAnimation.hpp"
#include "drama/overlay/DramaCutInChara.hpp"
#include "drama/overlay/DramaCutInImage.hpp"
#include "drama/overlay/DramaCutInTalk.hpp"
#include "drama/overlay/DramaCutInText.hpp"
#include "drama/player/DramaOperations.hpp"

namespace App
{

HOVRA_COMPONENT(DramaCutIn)

using Replace = DramaCommandCutIn::ReplaceType;

// The panel of one side.
class DramaCutIn::CutInInfo final : public Tracked
{
public:
    CutInInfo(int64_t cutInId, SceneObject* object) : _cutInId(cutInId), _object(object) {}
    ~CutInInfo()
    {
        // Erasing or overwriting the entry in _infos ends up here, so nothing else has to destroy
        // the panel's object.
        if (_object)
            _object->Destroy();
    }

    void Setup(const DramaCommandCutIn& command)
    {
        // A template need not have all of these parts; each is filled only if it is there and the
        // command's Replace asks for it.
        const auto image = _object->Get<DramaCutInImage>();
        const auto chara = _object->Get<DramaCutInChara>();
        const auto text = _object->Get<DramaCutInText>();
        const auto talk = _object->Get<DramaCutInTalk>();
        if (command.Replace == Replace::Chara && image)
            image->SetupSprite(command.CharaId);
        if (command.Replace == Replace::Chara && chara)
            chara->SetupChara(command.BodyId, command.FaceId);
        // One text of the two is enough. With both empty the labels keep what the template gave
        // them.
        if (command.Replace == Replace::Text && text && !(command.ReplaceTextA.empty() && command.ReplaceTextB.empty()))
            text->Setup({command.ReplaceTextA, command.ReplaceTextB});
        if (command.Replace == Replace::Talk && talk && !command.TalkMessage.empty())
            talk->Setup(command);
    }

    Routine Show(PositionType position, bool forceSkip)
    {
        // The line begins after the panel has arrived. A talk part that was never set up returns
        // from Show at once, so panels without a message need no check here.
        if (const auto animation = _object->Get<DramaCutInAnimation>())
            co_yield animation->Show(position, forceSkip);
        if (const auto talk = _object->Get<DramaCutInTalk>())
            co_yield talk->Show(forceSkip);
    }
    Routine Hide()
    {
        const auto animation = _object->Get<DramaCutInAnimation>();
        return animation ? animation->Hide() : Routine();
    }

    // The face and the line of a panel that stays.
    Routine Change(Ref<const DramaCommandCutIn> command, bool forceSkip)
    {
        // ReplaceChara does nothing for another body, so a new person needs an In command rather
        // than a Replace.
        if (const auto chara = _object->Get<DramaCutInChara>())
            co_yield chara->ReplaceChara(command->BodyId, command->FaceId, forceSkip);
        if (const auto talk = _object->Get<DramaCutInTalk>())
        {
            talk->Setup(*command);
            co_yield talk->Show(forceSkip);
        }
    }

    // Whether it shows the same person with the same face. One that shows nobody is never the same.
    bool IsSameCommand(const DramaCommandCutIn& command) const
    {
        // Both parts are needed for a match, so a panel with only a text or a talk is built anew
        // by each In command.
        const auto image = _object->Get<DramaCutInImage>();
        const auto chara = _object->Get<DramaCutInChara>();
        return image && chara && command.CutInId == _cutInId && command.CharaId == image->CharaId()
            && command.BodyId == chara->BodyId() && command.FaceId == chara->FaceId();
    }

private:
    const int64_t _cutInId;
    const Handle<SceneObject> _object;
};

Handle<DramaCutIn::CutInInfo> DramaCutIn::Find(PositionType position) const
{
    const auto found = _infos.find(position);
    return found == _infos.end() ? nullptr : found->second.get();
}

Routine DramaCutIn::UpdateDramaCutIn(Ref<const DramaCommandCutIn> command, bool forceSkip)
{
    using Control = DramaCommandCutIn::ControlType;
    switch (command->Control)
    {
    case Control::In: return ShowCutIn(command, forceSkip);
    case Control::Out: return HideCutIn(command->Position, forceSkip);
    case Control::Replace:
    {
        const auto panel = Find(command->Position);
        // Without a panel on that side there is nothing to change, and if person and face are the
        // same the line isn't spoken again.
        return panel && !panel->IsSameCommand(*command) ? panel->Change(command, forceSkip) : Routine();
    }
    default: return {};
    }
}

Routine DramaCutIn::ShowCutIn(Ref<const DramaCommandCutIn> command, bool forceSkip)
{
    Handle<CutInInfo> panel = Find(command->Position);
    if (!panel || !panel->IsSameCommand(*command))
    {
        // The old panel leaves before the new template is looked up. If there is no template, the
        // side therefore stays empty.
        co_yield HideCutIn(command->Position, forceSkip);
        const auto source = PrefabResource.Get(command->CutInId);
        if (!source)
            co_return;
        auto& place = _infos[command->Position];
        place = std::make_shared<CutInInfo>(command->CutInId, Instantiate(source, _rootTransform));
        place->Setup(*command);
        panel = place.get();
    }
    // Reached by a kept panel too, which plays its arrival and its line again.
    co_yield panel->Show(command->Position, forceSkip);
}

Routine DramaCutIn::HideCutIn(PositionType position, bool forceSkip)
{
    // Skipping leaves out only the animation; the entry is erased either way.
    if (const auto panel = Find(position); panel && !forceSkip)
        co_yield panel->Hide();
    // This has to come after the leaving animation, because erasing destroys the object that plays
    // it. A position without a panel is harmless here.
    _infos.erase(position);
}

Routine DramaCutIn::ForceHide(bool immediately)
{
    // The routines are gathered first and run together, so the sides don't leave one after the
    // other. With immediately the list stays empty and the panels are just dropped.
    std::vector<Routine> leaving;
    for (const auto& [position, panel] : _infos)
        if (!immediately)
            leaving.push_back(panel->Hide());
    co_yield Zip(std::move(leaving));
    _infos.clear();
}

} // namespace App
