-- Deletes requests to join open teams, which need no answer. They used to remain when a team was opened.
DELETE FROM team_requests WHERE team IN (SELECT id FROM teams WHERE type = 0);
