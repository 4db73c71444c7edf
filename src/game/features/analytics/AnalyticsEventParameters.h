/*
 * Collects the three texts and the number of one analytics event through setters that can be
 * chained. The overloads for category, action and label differ only in the place they fill and in
 * whether a member's text comes first; all of them end in Set, which adds the subject and the id.
 * A sender then reads the result through the getters.
 */
#pragma once
#include <array>
#include <optional>

#include "game/common/data/EnumExtensions.h"
#include "game/features/analytics/AnalyticsEnums.h"

/// A named text parameter of an analytics event.
struct AEParameter {
    // A view does not own its characters, so the name must outlive the parameter; the names used
    // below are literals.
    std::string_view name;
    std::string param = {};
};

/// Builds an analytics event:
/// `AnalyticsEventParameters().SetCategory(Category::VehicleBuying).SetLabel(Subject::VehicleID, "17")`.
class AnalyticsEventParameters {
public:
    using Category = AnalyticsEnums::Category;
    using Action = AnalyticsEnums::Action;
    using Label = AnalyticsEnums::Label;
    using Subject = AnalyticsEnums::Subject;
    using Id = std::optional<std::string>;

    // VehicleBuying with VehicleID and "17" gives the member's friendly text, a blank, the
    // subject's friendly text, a blank and 17.
    AnalyticsEventParameters& SetCategory(Category member, Subject subject = Subject::None, const Id& id = {}) {
        return Set(CATEGORY, MemberText(member), subject, id);
    }
    // With no member the text starts directly with the subject, without a leading blank.
    AnalyticsEventParameters& SetCategory(Subject subject, const Id& id = {}) { return Set(CATEGORY, "", subject, id); }
    AnalyticsEventParameters& SetAction(Action member, Subject subject = Subject::None, const Id& id = {}) {
        return Set(ACTION, MemberText(member), subject, id);
    }
    AnalyticsEventParameters& SetAction(Subject subject, const Id& id = {}) { return Set(ACTION, "", subject, id); }
    AnalyticsEventParameters& SetLabel(Label member, Subject subject = Subject::None, const Id& id = {}) {
        return Set(LABEL, MemberText(member), subject, id);
    }
    AnalyticsEventParameters& SetLabel(Subject subject, const Id& id = {}) { return Set(LABEL, "", subject, id); }
    /// 0 stands for no value.
    AnalyticsEventParameters& SetValue(std::int64_t number) {
        _value = number;
        return *this;
    }

    const std::string& GetCategory() const { return _aEParameters[CATEGORY].param; }
    std::int64_t Value() const { return _value; }
    const std::array<AEParameter, 3>& Parameters() const { return _aEParameters; }
    /// For the log.
    std::string ToString() const;

    static constexpr const char* VALUE_NAME = "eventValue";

private:
    // The members count from 0 and serve as indexes into _aEParameters. The enumeration is
    // unscoped so that they convert without a cast.
    enum Place : std::size_t { CATEGORY, ACTION, LABEL };

    /// The trailing blank stays even if nothing follows, as the service's existing statistics use these texts with it.
    template <class Enum> static std::string MemberText(Enum member) {
        return EnumExtensions::ToFriendlyString(member) + " ";
    }
    AnalyticsEventParameters& Set(Place place, std::string text, Subject subject, const Id& id);

    // The order must match Place, or a text would be sent under another parameter's name.
    std::array<AEParameter, 3> _aEParameters{{{"eventCategory"}, {"eventAction"}, {"eventLabel"}}};
    std::int64_t _value = 0;
};
