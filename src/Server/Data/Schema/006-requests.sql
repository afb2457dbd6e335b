-- Nobody answers requests to join a team that is open. They were kept when a team opened.
DELETE FROM team_requests WHERE team IN (SELECT id FROM teams WHERE type = 0);
