#pragma once
#include "art/sprites/SpriteManager.hpp"
#include "dialogs/Screen.hpp"
#include "hub/drama/StoryProgress.hpp"
#include "kit/icons/CharacterConditionIcon.hpp"
#include "ui/lists/QelUIEndlessGrid.hpp"

namespace App
{

// Somebody who has to be heard first, and what they have to tell: camp/StoryInfoRow.json
class CampStoryInfoListItem final : public QelComponent
{
public:
    void Setup(int64_t nowOpenedDramaId, const StoryProgress::BondStoryNeedCharaData& needCharaData);

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_icon, _textCharaName, _textCondition)); }

    Handle<CharacterConditionIcon> _icon;
    Handle<Label> _textCharaName, _textCondition;
};

// Why somebody doesn't tell all of their stories yet: camp/StoryInfoWindow.json
class CampStoryInfoWindow final : public Screen
{
public:
    using NeedCharaData = StoryProgress::BondStoryNeedCharaData;
    struct Setting
    {
        int64_t CharaId = 0; // who
        int64_t NowOpenedDramaId = 0; // the story that they offer
        std::vector<NeedCharaData> NeedCharaDatas;
        Callback<void()> OnCloseCallback;
    };

    void Setup(Setting setting);

    // First what can be done now, last what has been read.
    static std::vector<NeedCharaData> Sort(std::vector<NeedCharaData> needed, const UserData& user);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void OnTapBack() override { Do({this, &CampStoryInfoWindow::Close}); }
    Routine Open();
    Routine Close();
    void UpdateItem(int index, SceneObject* item);

    Handle<SceneObject> _root;
    Handle<ClipPlayer> _anim; // "Default", "Out"
    Handle<Image> _imgChara;
    Handle<Label> _textDetail;
    Handle<AppButton> _btnClose;
    Handle<QelUIEndlessGrid> _grid;

    Setting _setting;
    SpriteManager::LoadInfo _loadInfo;
};

} // namespace App
