#pragma once
#include "engine/scene/component.h"
#include <string>
#include <string_view>
#include <vector>

/// All that can be bought for the garden, in the order in which it is offered: a row each in the table
/// "tx/garden/items".
///
///     id;de;en;fi;ua;cost
///     Plant 304;Gänseblümchen;Daisies;Päivänkakkarat;Стокротки;20
///
/// Gardens are kept with these ids, or with those of the former app. "Plant 304" looks like the character
/// "tx/garden/plant_304", and its first word says that it grows in a bed; a "wall" or "roof" belongs to the house. In
/// the scene, each item stands below this one's object, hidden, and is copied from there.
class GardenItems : public Component {
public:
    struct Row {
        std::string id;
        int cost = 0;  // coins
    };
    static std::vector<Row> All();

    /// Whether two names mean the same item. Kind and number say that, whatever word follows: "wall_025_brick" and
    /// "wall_025" are our "wall_025_window". No name from a garden is compared in another way.
    static bool AreSame(std::string_view name, std::string_view other);

private:
    void Created() override;

    SCENE_VALUES(GardenItems, Component)
};
