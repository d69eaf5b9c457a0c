#pragma once
#include "engine/application/application.h"
#include "engine/text/text.h"
#include "engine/ui/fields.h"
#include "tool_core/tables/data_table.h"

namespace QvTool {

/// The player's choice of the window's size and of full screen. Its list holds what the screen can show, or rows of the
/// author's own:
///     {"QvTool.UIResolutionCtrl": {"dropdownResolution": "Sizes", "usePlayerSettings": false,
///                                  "tableResolution": [{"width": 1280, "height": 720}]}}
class UIResolutionCtrl : public Component {
public:
    using Resolution = engine::Resolution;

    struct ResolutionData {
        int width = 0, height = 0;
        std::string ToLog() const;
        DESCRIBE(ResolutionData, (), (width, height))
    };
    struct TableResolution : DataTable<ResolutionData> {
        std::vector<ResolutionData> ListResolutionDatas;  ///< The screen's default, then the rows that fit into it.
        int RealCount() const { return int(ListResolutionDatas.size()); }
        void InitResolution();
        int GetCurrentIndex() const;  ///< Of the window's size; -1: none.
        static bool CheckLegal(const ResolutionData& largest, const ResolutionData& row);
    };

    Ref<engine::Text> textResolution;  ///< Shows the window's size.
    Ref<engine::DropDown> dropdownResolution;
    Ref<engine::Toggle> toggleFullScreen;
    std::string connectString = "×";  ///< Between width and height.
    bool usePlayerSettings = true;    ///< False: the list is `tableResolution`.
    int minWidth = 1440, minHeight = 900;
    Event<> eventOnChange;
    static inline StaticEvent<float, float, bool> globalOnChange;  ///< Width, height, full screen.
    TableResolution tableResolution;
    bool isLog = true;

    int CurIndex() const { return mIndex; }  ///< Below 0: none of the list.
    void SetCurIndex(int);                   ///< Applies it. Past either end it goes on at the other.
    void SelectResolution(int index) { SetCurIndex(index); }
    void BtnNext() { SetCurIndex(mIndex + 1); }
    void BtnPre() { SetCurIndex(mIndex - 1); }
    void SetFullScreen(bool);
    void SetResolution(int width, int height, bool isFullScreen);
    void RefreshUI();

    bool UseCustom() const { return !usePlayerSettings; }
    static bool fullScreen() { return engine::application->FullScreen(); }
    static Resolution DefaultResolution();
    static bool Equal(const Resolution&, const Resolution&);  ///< Whatever the refresh rates are.
    static bool HasResolution(const std::vector<Resolution>&, const Resolution&);

    void OnFirstFrame() override;

private:
    void LoadResolution();
    void Tell(float width, float height, bool isFullScreen);

    std::vector<Resolution> resolutions;  // what the player may choose
    int mIndex = -2;                      // until they are known
    DESCRIBE(UIResolutionCtrl, (Component),
             (textResolution, dropdownResolution, toggleFullScreen, connectString, usePlayerSettings, minWidth,
              minHeight, eventOnChange, tableResolution, isLog, SelectResolution, BtnNext, BtnPre, SetFullScreen,
              SetResolution, RefreshUI))
};

}  // namespace QvTool
