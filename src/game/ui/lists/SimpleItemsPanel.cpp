/*
 * Adds the template setting; the header's CreateItem makes the copies.
 */
#include "game/ui/lists/SimpleItemsPanel.h"

COMPONENT(SimpleItemsPanel, _lotTemplate);
