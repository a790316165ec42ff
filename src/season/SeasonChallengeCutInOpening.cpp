/*
 * Plays the cut-in of a new season under the given parent, with its sound, and returns when the
 * clip is over.
 */
#include "season/SeasonChallengeCutInOpening.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "engine/Template.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeCutInOpening)

Routine SeasonChallengeCutInOpening::Show(Handle<SceneObject> parent)
{
    const Handle<SeasonChallengeCutInOpening> cutIn =
        Instantiate<SeasonChallengeCutInOpening>(Template::Find("season/CutInOpening"), parent);
    AudioManager::PlaySe(SeMap::BundleCue::Se_SeasonChallenge_SeasonStart);
    for (Label* label : {cutIn->_text, cutIn->_effText})
        UIUtil::SetText(label, Message::Get(MstMessageTypeEnum::NewSeasonStart));
    // The caller is held until the clip ends; the object must last that long and is destroyed
    // right after it.
    co_yield UIUtil::WaitForPlayAnimation(cutIn->_animation, "Default");
    cutIn->GetSceneObject()->Destroy();
}

} // namespace App
