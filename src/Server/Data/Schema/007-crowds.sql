-- Adds indexes for queries that would otherwise scan all players, teams or pools.

-- The number of team members who are players. Townspeople give up their places for them.
ALTER TABLE teams ADD COLUMN taken BIGINT NOT NULL DEFAULT 0;
UPDATE teams SET taken = (SELECT COUNT(*) FROM members WHERE members.team = teams.id AND members.player NOT LIKE 'town-%');
DROP INDEX teams_by_name;
CREATE INDEX teams_by_name ON teams (name_lower COLLATE "binary");
CREATE INDEX team_requests_by_player ON team_requests (player);

DROP INDEX players_by_likes;
CREATE INDEX players_by_likes ON players (likes DESC, id) WHERE open_gallery = 1;

-- The number of free places in a pool. Pools that exist already count as full.
ALTER TABLE pools ADD COLUMN free BIGINT NOT NULL DEFAULT 0;
ALTER TABLE pools DROP COLUMN members;
DROP INDEX pools_by_event;
CREATE INDEX pools_with_room ON pools (event, strength, start DESC, id) WHERE free > 0;
CREATE INDEX places_by_team ON places (team) WHERE team IS NOT NULL;
