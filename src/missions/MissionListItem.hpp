#pragma once
#include "kit/icons/ItemModelIcon.hpp"
#include "kit/marks/CommonRemainTime.hpp"
#include "missions/MissionTable.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

// Something to do, how far it is, and what there is for it: missions/MissionRow.json
class MissionListItem final : public QelComponent
{
public:
    struct Setting
    {
        Ref<const ExtendMissionData> Mission;
        List<Ref<ItemModel>> ItemModels;
        Time NowTime;
        Callback<void()> OnClickReceive, OnClickDetail;
        Callback<void(const Ref<ItemModel>& title)> OnLongPressItem; // only titles have more to tell
    };

    void Setup(Setting setting);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void SetReceiveButton(MissionState state);
    void SetRemainTime();
    static std::string GetRewardName(const List<Ref<ItemModel>>& rewards);

    std::vector<Handle<ItemModelIcon>> _icons;
    Handle<Label> _textCategory, _textInfo, _textCurrentNum, _textBorderNum, _textReward;
    Handle<CommonRemainTime> _remainTime;
    Handle<SceneObject> _objClear, _objAchieveMark;
    Handle<AppButton> _btnReceive, _btnDetail;
    Handle<QelUIGauge> _gauge;
    Setting _setting;
};

} // namespace App
