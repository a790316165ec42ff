#pragma once
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "records/user/profile_names.hpp"

namespace App
{

// A friend has achieved something in an event: events/EventCmnFriendActivity.json
class EventCmnFriendActivity final : public QelComponent
{
public:
    struct Setting
    {
        Ref<App::ActivityData> ActivityData;
        std::string TagText = {}; // empty: as the template has it
    };

    void Setup(const Setting& setting);

private:
    void Bind(SceneFields& fields) override;

    Handle<SceneObject> _root;
    Handle<Label> _textTag, _textAchieveTitle, _textAchieveMission;
    Handle<ClipPlayer> _anim; // "In", "Default"
    Handle<CharacterIcon> _charaIcon;
};

} // namespace App
