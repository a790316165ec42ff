#pragma once
#include "core/QelComponent.hpp"
#include "kit/icons/CharacterIcon.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Somebody who waits on a floor, or has been brought up from there: rescue/RescueeListItem.json
class DungeonRescueeListItem final : public QelComponent
{
public:
    struct Setting
    {
        int64_t UserId = 0, StyleId = 0;
        int64_t Point = 0; // what they are worth
        int32_t Index = 0; // among those of the floor
        bool IsFriend = false;
        bool IsSimple = false; // neither tag nor name
        std::string Username;
    };

    int64_t UserId() const { return _setting.UserId; } // 0 for nobody
    void Setup(Setting setting); // it is hidden until then
    void Rescued(); // on the list of a run that goes on
    void SetRescueResult(bool success); // when it is over

private:
    void Bind(SceneFields& fields) override;
    void EachFrame() override;

    Handle<CharacterIcon> _styleIcon;
    Handle<SceneObject> _objTag, _objName, _objFriend, _objRescued, _objSuccess, _objFail;
    Handle<Label> _textUserName, _textUserNameSuccess, _textUserNameFail, _textPoint;
    Handle<ClipPlayer> _animSuccess;
    Handle<Image> _imgTag;
    Colour _tintUnearned; // of the points of whoever has stayed below
    std::vector<std::string> _tagSprites; // by index; the last one stands for all beyond it
    Setting _setting;
    bool _waitsForSuccess = false; // until it can be seen
};

} // namespace App
